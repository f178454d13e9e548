#pragma once

#include "runtime/Runtime.h"

class MatchData;

// Invites others to matches.
// Not built yet: the invitations and their popup.
class MatchInvitationPm : public Object {
    CLASS()
public:
    static inline Ref<MatchInvitationPm> instance;
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy() { instance = nullptr; }

    virtual void openRandomMatchInvitationPopup() {}

    const Ref<Signal<Ref<MatchData>>> matchStarting = make<Signal<Ref<MatchData>>>();
};
