#pragma once

class BaseMessagePopup;
class DemoHook;
class OrvixRPCObject;

// What more than one of the testers' tools offers.
class TesterActions : public Object {
    CLASS()
public:
    static constexpr const char* kUserName = "Tests.UserName";
    static constexpr const char* kDialogsPackage = "gpu/core/application/tester-dialogs.starpak";

    // ---- The player ----
    static void promptForCoins();
    static void awardCoins(double coins);
    static void promptForXpLevel();
    // Null without one.
    static Text userName();
    static void promptForUserName(Function<void()> onChanged = nullptr);
    // An empty answer removes the key from the application's store.
    static void promptForCookie(Text prompt, Text cookieName, Function<void()> onChanged = nullptr);
    // Plays what that call of "miniGameFacade" answers.
    static void playMiniGame(Text method, Ref<OrvixRPCObject> request);
    static void deleteAllRoomStates();

    // ---- The open room ----
    // Those of the machine, then those of the room; none outside of one.
    static Ref<List<Ref<DemoHook>>> hooksOfRoom();
    // These need a slot room.
    static void spinWith(Ref<DemoHook> hook);
    static void replayResult();
    // As a hook spells it: a line for each row.
    static Text visibleResult();
    static Text toDemoHookString(Ref<List<Ref<List<Text>>>> reels);
    static Text possibleSymbols();

    // ---- The program ----
    static void jumpToRoom();
    static void deleteUnusedPaks();
    static void toggleMute();
    static void runGC();
    // Closes the given one and answers null; without one it opens a new one.
    static Ref<BaseMessagePopup> toggleTextureViewer(Ref<BaseMessagePopup> viewer);
    // Once the art of the small dialogs is there. It stays for the run.
    static void withDialogs(Function<void()> use);
};

// Flips the switches of RetryManager, and says so.
class ModulesRetryHelper : public Object {
    CLASS()
public:
    static void toggleNetworkDisable();
    static void toggleForceDownload();
    static void toggleRetryFeatureActive();
};

// Collects dead cycles every few seconds, to tell a leak from what is only not collected yet. A restart ends it.
class AutoGc : public Object {
    CLASS()
public:
    static void toggle();

private:
    static void collect();
    static inline unsigned _timer = 0;
};

class PrintLocalizations : public Object {
    CLASS()
public:
    // Into the log.
    static void printLocalizations();
};
