#pragma once

#include "runtime/Runtime.h"

class ApplicationLoginResponse;
class RaraClip;

// The application's model as the rest of the program sees it. It provides what the server sent at login.
class IApplicationPm : public Interface {
    INTERFACE()
    // Returns whether this player may use the tools for developers and testers.
    PROPERTY virtual bool devModeOrTestPlayer() = 0;
    PROPERTY virtual bool isTestPlayer() = 0;
    // Returns a setting that the server sent at login, or the default value if it didn't send the key.
    virtual Text getSystemParameter(Text key, Text defaultValue = nullptr) = 0;
    PROPERTY virtual Value clientInternalParams() = 0;
    // The response to the latest login, or null before the first one.
    PROPERTY virtual Ref<ApplicationLoginResponse> applicationLoginResponse() = 0;
    // Shows the player's picture in the clip.
    virtual void setAppUserProfileImage(Ref<RaraClip> holder) = 0;
    // Returns whether the player has never spun.
    PROPERTY virtual bool isNewPlayer() = 0;
};
