#pragma once

#include "runtime/Runtime.h"

// Signals about matches between friends. This object lives in the main context.
class MatchSignals : public Object {
    CLASS()
public:
    static inline Ref<MatchSignals> instance;
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy();

    // The signals `matchStarting`, `matchUpdate` and `matchCompleted` carry the MatchData.
    const Ref<Signal<Ref<Object>>> matchStarting = make<Signal<Ref<Object>>>();
    const Ref<Signal<Ref<Object>>> matchUpdate = make<Signal<Ref<Object>>>();
    const Ref<Signal<Ref<Object>>> matchCompleted = make<Signal<Ref<Object>>>();
    // Dispatched when an invitation to a match was rejected. Carries the id of the invitation.
    const Ref<Signal<double>> matchInvitationRejected = make<Signal<double>>();
    const Ref<Signal<>> popupShown = make<Signal<>>();
    const Ref<Signal<>> popupHidden = make<Signal<>>();
};
