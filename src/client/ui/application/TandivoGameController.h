#pragma once

#include "runtime/Runtime.h"

// The game controller as the rest of the program sees it.
class ITandivoGameController : public Interface {
    INTERFACE()
    virtual void performExitToLobby() = 0;
    virtual void openInviteFriendsPopup() = 0;
    // Lets go of the room, the stage and all tweens.
    virtual void beforeApplicationRestart() = 0;
    virtual Text getDeviceModel() = 0;
};

class TandivoGameController : public Object {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<ITandivoGameController> instance;
};
