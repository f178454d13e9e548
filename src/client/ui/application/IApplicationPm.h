#pragma once

#include "runtime/Runtime.h"

class ApplicationLoginResponse;
class RaraClip;

// The application's model as the rest of the program sees it: what the server said at login.
class IApplicationPm : public Interface {
    INTERFACE()
    // Whether developers' and testers' tools are open to this player.
    PROPERTY virtual bool devModeOrTestPlayer() = 0;
    PROPERTY virtual bool isTestPlayer() = 0;
    // What the server sets for all players by a key; the default when it does not.
    virtual Text getSystemParameter(Text key, Text defaultValue = nullptr) = 0;
    PROPERTY virtual Value clientInternalParams() = 0;
    // The latest one; null before the login.
    PROPERTY virtual Ref<ApplicationLoginResponse> applicationLoginResponse() = 0;
    // Shows the player's picture in the clip.
    virtual void setAppUserProfileImage(Ref<RaraClip> holder) = 0;
    // Who has never spun.
    PROPERTY virtual bool isNewPlayer() = 0;
};
