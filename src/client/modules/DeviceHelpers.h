#pragma once

#include "runtime/Runtime.h"

class ApplicationLoginResponse;
class RedshiftEvent;

// What the modules do for the device, each in a few lines.

// Tells the server, once in a run, that textures take more memory than a phone is sure to have.
class GpuLimitExceededListener : public Object {
    CLASS()
public:
    // It watches this run: only phones and tablets have the limit.
    static inline bool active = false;
    static void install();

private:
    static void check();
    static inline int _lastAlertSeen = 0;
};

// How long the player has waited for the game.
class AppStartTime : public Object {
    CLASS()
public:
    static void init();
    // In seconds; not set while the game is still starting.
    static void setOnNumber10(Ref<RedshiftEvent> event);

private:
    // In milliseconds since the process began.
    static inline int _began = 0;
    static inline double _durationMs = NaN;
};

// A short tick under the finger, where the device can. Art asks for one with "@signal Haptic".
class HapticHelper : public Object {
    CLASS()
public:
    static void install();
    static void playHaptic();
};

// Keeps the scheduled content "ApplicationSplashScreen" on the device, so that the next starts begin with it from its
// first day on. Once the server no longer names it, they begin as usual.
class DynamicApplicationSplashScreen : public Object {
    CLASS()
public:
    static void install();

private:
    static void update();
};

// Adds to the packages that are downloaded while the player is in the lobby: the popups of banks and of challenges.
class ModulesDownloadAhead : public Object {
    CLASS()
public:
    static void addToList(Ref<ListBase> urls);
};

// Lays the files of the patches that a tester has chosen over those of the deployment.
class AssetPatchManager : public Object {
    CLASS()
public:
    // Set in the scripts' shared hash map before the login, it opens the list of patches once the game is there.
    static constexpr const char* kShowList = "Show_Asset_Patch_List_Popup";

    static void init();

private:
    static void apply(Ref<ApplicationLoginResponse> response);
};
