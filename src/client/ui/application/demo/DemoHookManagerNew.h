#pragma once

#include "runtime/Runtime.h"

class BaseMessagePopup;
class DemoHook;
class DemoHookPopup;
class DisplayObject;
class KeyEvent;
class LongTouchHelper;

// Manages the window with which developers and test players start tools and force spin results. Each entry is a "hook".
// The window opens when they touch the performance statistics.
class DemoHookManagerNew : public Object {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<DemoHookManagerNew> instance;

    // ---- Hooks that start a tool. The window lists those up to RUN_GC; scripts can add the others ----
    PROPERTY static Ref<DemoHook> THE_TESTER_POPUP() { return tool(0); }
    PROPERTY static Ref<DemoHook> MINI_GAME_TESTER() { return tool(1); }
    PROPERTY static Ref<DemoHook> RESOURCE_VIEWER() { return tool(2); }
    PROPERTY static Ref<DemoHook> SET_USER_NAME() { return tool(3); }
    PROPERTY static Ref<DemoHook> SEND_LOG_FILE_MAIL() { return tool(4); }
    PROPERTY static Ref<DemoHook> CLEAR_CACHE() { return tool(5); }
    PROPERTY static Ref<DemoHook> RESET_MOBILE_DEVICES() { return tool(6); }
    PROPERTY static Ref<DemoHook> BUDDY_TEAM_CONTROL() { return tool(7); }
    PROPERTY static Ref<DemoHook> BUDDY_CHAPTER_CONTROL() { return tool(8); }
    PROPERTY static Ref<DemoHook> SHOW_POSSIBLE_SYMBOLS() { return tool(9); }
    PROPERTY static Ref<DemoHook> SHOW_LAST_RESULT() { return tool(10); }
    PROPERTY static Ref<DemoHook> REPLAY_RESULT() { return tool(11); }
    PROPERTY static Ref<DemoHook> SHOW_SPIN_COUNTER() { return tool(12); }
    PROPERTY static Ref<DemoHook> RUN_GC() { return tool(13); }
    PROPERTY static Ref<DemoHook> CUSTOM_HOOK() { return tool(14); }
    PROPERTY static Ref<DemoHook> TOGGLE_IDLE_ANIMATIONS() { return tool(15); }
    PROPERTY static Ref<DemoHook> TOGGLE_LOG_LEVEL() { return tool(16); }
    PROPERTY static Ref<DemoHook> MARK_LOG_FILE_RPC() { return tool(17); }
    PROPERTY static Ref<DemoHook> LANGUAGE_POPUP() { return tool(18); }
    PROPERTY static Ref<DemoHook> JUMP_TO_ROOM() { return tool(19); }
    PROPERTY static Ref<DemoHook> SET_USER_COINS() { return tool(20); }
    PROPERTY static Ref<DemoHook> SET_USER_LEVEL() { return tool(21); }
    PROPERTY static Ref<DemoHook> RESET_BUDDY_DAILY_BONUS() { return tool(22); }
    // Returns the tools that are useful in the current room, on this device and in this edition.
    static Ref<List<Ref<DemoHook>>> listedTools();

    // ---- The window ----
    // Makes the display of the statistics react to touches. A touch opens or closes the window with the hooks. A long
    // touch shows or hides the statistics.
    void addStatsDisplayTouchForDemoHook(Ref<DisplayObject> sprite);
    PROPERTY Ref<LongTouchHelper> statsDisplayLongTouchHelper() const { return _statsTouch; }
    void toggleShowHideDemoHookWindow();
    void closePopup();
    // Starts the hook's tool or calls its callback. If it has neither, spins with the hook's result.
    void onDemoHookClicked(Ref<DemoHook> hook);
    // Spins with the hook's result. Only works in a slot room.
    void doSpinWithDemoHook(Ref<DemoHook> hook);
    // Handles the release of a key. Nothing calls this by default, because testers' keys belong to their menu. A script
    // can register it for key events.
    void onKeyUp(Ref<KeyEvent> event);

    // ---- The tools ----
    void promptForCoins();
    void promptForXpLevel();
    void promptForUserName();
    void showRoomJumperDialog();
    void markLogFile();
    void runGC();
    // Returns the names of all symbols of the machine. Only works in a slot room.
    Text getPossibleSymbols();
    void playMiniGameTest();
    void toggleTextureViewerPopup();
    void resetMobileDevices();
    // Lets the tester type a result and spins with it. Only works in a slot room.
    void promptForHook();

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext();
    static Ref<DemoHook> tool(int place);
    void handleResult(Text storeKey, Text written);

    Ref<DemoHookPopup> _window;
    Ref<BaseMessagePopup> _textureViewer, _commentDialog;
    Ref<LongTouchHelper> _statsTouch;
};
