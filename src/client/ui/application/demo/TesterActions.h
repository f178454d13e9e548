#pragma once

class BaseMessagePopup;
class DemoHook;
class OrvixRPCObject;

// Actions that more than one of the testers' tools offers.
class TesterActions : public Object {
    CLASS()
public:
    static constexpr const char* kUserName = "Tests.UserName";
    static constexpr const char* kDialogsPackage = "gpu/core/application/tester-dialogs.starpak";

    // ---- The player ----
    static void promptForCoins();
    static void awardCoins(double coins);
    static void promptForXpLevel();
    // Returns the tester's name, or null if none is set.
    static Text userName();
    static void promptForUserName(Function<void()> onChanged = nullptr);
    // Asks for a value and saves it in the application's store. An empty input removes the key.
    static void promptForCookie(Text prompt, Text cookieName, Function<void()> onChanged = nullptr);
    // Calls this method of the server's "miniGameFacade" and plays the mini-game in the response.
    static void playMiniGame(Text method, Ref<OrvixRPCObject> request);
    static void deleteAllRoomStates();

    // ---- The open room ----
    // Returns the results that a tester can force (hooks): those of the slot machine, then those of the room. The list
    // is empty outside of rooms.
    static Ref<List<Ref<DemoHook>>> hooksOfRoom();
    // spinWith() spins with a result that the tester has chosen, and replayResult() repeats the visible one. They only
    // work in a slot room.
    static void spinWith(Ref<DemoHook> hook);
    static void replayResult();
    // Returns the visible symbols as text, one line per row, as a DemoHook expects them. Only works in a slot room.
    static Text visibleResult();
    static Text toDemoHookString(Ref<List<Ref<List<Text>>>> reels);
    static Text possibleSymbols();

    // ---- The program ----
    static void jumpToRoom();
    static void deleteUnusedPaks();
    static void toggleMute();
    static void runGC();
    // Closes the given viewer and returns null. If it is null, opens a new viewer and returns that.
    static Ref<BaseMessagePopup> toggleTextureViewer(Ref<BaseMessagePopup> viewer);
    // Loads the art of the testers' small dialogs, then calls the function. The art stays loaded.
    static void withDialogs(Function<void()> use);
};

// Lets testers simulate a missing network, download all files again, and switch retries off. Each function shows the
// new state.
class ModulesRetryHelper : public Object {
    CLASS()
public:
    static void toggleNetworkDisable();
    static void toggleForceDownload();
    static void toggleRetryFeatureActive();
};

// Collects garbage every few seconds. This shows whether memory is leaked or just hasn't been collected yet. A restart
// stops it.
class AutoGc : public Object {
    CLASS()
public:
    static void toggle();

private:
    static void collect();
    static inline unsigned _timer = 0;
};

// Writes all translations to the log.
class PrintLocalizations : public Object {
    CLASS()
public:
    static void printLocalizations();
};
