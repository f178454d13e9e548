#pragma once

#include "data/user/User.h"

// The player's friends.
// Not built yet: the friends and their requests; the player has none.
class PlayerFriendsPm : public Object {
    CLASS()
public:
    static inline Ref<PlayerFriendsPm> instance;

    // Loads them, once.
    static void init() {}
    PROPERTY Ref<List<Ref<BasicUser>>> friendsWithUserId() const { return make<List<Ref<BasicUser>>>(); }
    bool isFriend(double /*userId*/) const { return false; }
};
