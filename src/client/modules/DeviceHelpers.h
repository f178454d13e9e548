#pragma once

#include "runtime/Runtime.h"

class ApplicationLoginResponse;
class RedshiftEvent;

// The classes in this file connect the game with the device: its memory, its vibration and its stored files.

// Reports once per run that textures use more memory than a phone is sure to have.
class GpuLimitExceededListener : public Object {
    CLASS()
public:
    // Whether the device has a limited memory for textures. This is true on phones and tablets.
    static inline bool active = false;
    static void install();

private:
    static void check();
    static inline int _lastAlertSeen = 0;
};

// Measures how long the player waited until the game became visible.
class AppStartTime : public Object {
    CLASS()
public:
    static void init();
    // Stores how long the start took, in seconds, in the event's field `number10`. It is NaN while the game is still
    // starting.
    static void setOnNumber10(Ref<RedshiftEvent> event);

private:
    // When the current run of the application began, in milliseconds since the process was started.
    static inline int _began = 0;
    static inline double _durationMs = NaN;
};

// Makes the device vibrate for a moment, if it can. Clips trigger this with the frame label "@signal Haptic".
class HapticHelper : public Object {
    CLASS()
public:
    static void install();
    static void playHaptic();
};

// Saves on the device the splash screen that the server has scheduled. Later starts of the application show it from its
// first day on, until the server no longer sends it.
class DynamicApplicationSplashScreen : public Object {
    CLASS()
public:
    static void install();

private:
    static void update();
};

// Adds the popups of piggy banks and challenges to the packages that are downloaded while the player is in the lobby.
class ModulesDownloadAhead : public Object {
    CLASS()
public:
    static void addToList(Ref<ListBase> urls);
};

// Lets testers try out asset patches. For the files in the patches that a tester has chosen, the program loads the
// patch's version instead of the normal one.
class AssetPatchManager : public Object {
    CLASS()
public:
    // The key of a value that scripts can set in their shared hash map before the login. The list of patches then opens
    // when the game has become visible.
    static constexpr const char* kShowList = "Show_Asset_Patch_List_Popup";

    static void init();

private:
    static void apply(Ref<ApplicationLoginResponse> response);
};
