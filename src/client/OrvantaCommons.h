#pragma once

#include "runtime/Runtime.h"

class Context;
class IRaraPakAvailabilityHelper;

// Values and signals shared by parts of the program that don't know each other. They are kept through restarts.
class OrvantaCommons : public Object {
    CLASS()
public:
    // Registers the views ClipWithToggleButton and PagedButtonView, so that artists can choose them for a clip by the
    // label of a frame.
    static void init();

    static inline Ref<Context> mainApplicationContext;
    // Loads the packages that are installed with the application.
    static inline Ref<IRaraPakAvailabilityHelper> preFetched_raraPakAvailabilityHelper;
    // True if the server allows this device to use compressed textures.
    static inline bool isCTEXSupported = true;

    // Deletes the packages of the current room from the cache when the player leaves it. For developers and test
    // players.
    static void requestDeleteCacheOnRoomExit();
    static inline bool deleteCacheOnRoomExit = false;
    // Returns where popups are placed in a slot room: over the centre of the reels. Null while no slot room is open.
    static inline Function<Point()> computeCenterReelsLocation;

    // One of these is dispatched during start-up to start the modules, the features that scripts can replace: the first
    // signal if the built-in code is used, the second one if scripts are used.
    PROPERTY static Ref<Signal<>> moduleNativeMode();
    PROPERTY static Ref<Signal<>> moduleScriptMode();
    // Requests that the cache is deleted at the next launch. Listeners are removed at every restart.
    PROPERTY static Ref<Signal<>> deleteMobileCacheOnNextAppLaunch();

    // ---- For scripts ----
    static inline bool ShouldRestartApplicationOnFacebookUserChange = false;
    static inline bool ForceBuddyUpgradeTutorial = false;
    static inline bool ForceBuddyUpgradeHint = false;
    static void keepLinkagesAlive() {}

private:
    static inline Ref<Signal<>> _moduleNativeMode, _moduleScriptMode, _deleteMobileCache;
};
