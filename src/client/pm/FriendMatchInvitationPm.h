#pragma once

#include "runtime/Runtime.h"

// Offers the player the matches that friends ask for.
// Not built yet: the invitations.
class FriendMatchInvitationPm : public Object {
    CLASS()
public:
    static inline Ref<FriendMatchInvitationPm> instance;
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy() { instance = nullptr; }

    void enableNotifications() {}
    void disableNotifications() {}
};
