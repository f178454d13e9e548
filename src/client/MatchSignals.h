#pragma once

#include "runtime/Runtime.h"

// What happens in matches between friends. It lives in the main context.
class MatchSignals : public Object {
    CLASS()
public:
    static inline Ref<MatchSignals> instance;
    ON_INIT void init();
    ON_DESTROY void destroy();

    // With the MatchData.
    PROPERTY Ref<Signal<Ref<Object>>> matchStarting() const { return _matchStarting; }
    PROPERTY Ref<Signal<Ref<Object>>> matchUpdate() const { return _matchUpdate; }
    PROPERTY Ref<Signal<Ref<Object>>> matchCompleted() const { return _matchCompleted; }
    // With the id of the invitation.
    PROPERTY Ref<Signal<double>> matchInvitationRejected() const { return _matchInvitationRejected; }
    PROPERTY Ref<Signal<>> popupShown() const { return _popupShown; }
    PROPERTY Ref<Signal<>> popupHidden() const { return _popupHidden; }

private:
    Ref<Signal<Ref<Object>>> _matchStarting, _matchUpdate, _matchCompleted;
    Ref<Signal<double>> _matchInvitationRejected;
    Ref<Signal<>> _popupShown, _popupHidden;
};
