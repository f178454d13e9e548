#pragma once

#include "common/tasks/NoOpTask.h"

// Invites friends to the game. Not built yet: the popup.
class InviteFriendsPopup : public NoOpTask {
    CLASS()
public:
    virtual void show() { execute(); }
};
