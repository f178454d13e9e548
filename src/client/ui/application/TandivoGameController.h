#pragma once

#include "runtime/Runtime.h"

// The game controller, which leads the player from one screen to the next, as the rest of the program sees it.
class ITandivoGameController : public Interface {
    INTERFACE()
    virtual void performExitToLobby() = 0;
    virtual void openInviteFriendsPopup() = 0;
    // Removes the room and everything on the stage, and ends all tweens.
    virtual void beforeApplicationRestart() = 0;
    virtual Text getDeviceModel() = 0;
};

// Gives the whole program access to the game controller, which leads the player from one screen to the next.
class TandivoGameController : public Object {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<ITandivoGameController> instance;
};
