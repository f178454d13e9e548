#pragma once

#include "runtime/Runtime.h"

class Context;
class IRaraPakAvailabilityHelper;

// Where parts of the program meet that do not know each other. A restart keeps all of it.
class OrvantaCommons : public Object {
    CLASS()
public:
    // Lets frame labels name the two views that every edition has.
    static void init();

    static inline Ref<Context> mainApplicationContext;
    // Loads the packages that are installed with the application.
    static inline Ref<IRaraPakAvailabilityHelper> preFetched_raraPakAvailabilityHelper;
    // Whether the server lets this device use compressed textures.
    static inline bool isCTEXSupported = true;

    // The room's packages leave the cache when it is left; developers and test players ask for that.
    static void requestDeleteCacheOnRoomExit();
    static inline bool deleteCacheOnRoomExit = false;
    // Where popups over the reels stand; null while no slot room is open.
    static inline Function<Point()> computeCenterReelsLocation;

    // The modules run as built in, or as scripts.
    PROPERTY static Ref<Signal<>> moduleNativeMode();
    PROPERTY static Ref<Signal<>> moduleScriptMode();
    // Its listeners are dropped at every restart.
    PROPERTY static Ref<Signal<>> deleteMobileCacheOnNextAppLaunch();

    // ---- For scripts ----
    static inline bool ShouldRestartApplicationOnFacebookUserChange = false;
    static inline bool ForceBuddyUpgradeTutorial = false;
    static inline bool ForceBuddyUpgradeHint = false;
    static void keepLinkagesAlive() {}

private:
    static inline Ref<Signal<>> _moduleNativeMode, _moduleScriptMode, _deleteMobileCache;
};
