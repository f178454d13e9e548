#pragma once

#include "common/tasks/NoOpTask.h"

// Invites friends to the game. It can't be shown yet.
class InviteFriendsPopup : public NoOpTask {
    CLASS()
public:
    virtual void show() { execute(); }
};
