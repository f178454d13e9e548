#pragma once

#include "runtime/Runtime.h"

// Invites the player to connect the game to the social network. There is none yet.
class FacebookConnectPopup : public Object {
    CLASS()
public:
    static bool shouldDisplayPopupNow() { return false; }
};
