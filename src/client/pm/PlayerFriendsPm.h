#pragma once

#include "runtime/Runtime.h"

// The player's friends.
class PlayerFriendsPm : public Object {
    CLASS()
public:
    // Loads them, once.
    static void init() {}
};
