#include "MatchSignals.h"

#include "common/utils/DestroyUtils.h"

void MatchSignals::init()
{
    instance = this;
    _matchStarting = make<Signal<Ref<Object>>>();
    _matchUpdate = make<Signal<Ref<Object>>>();
    _matchCompleted = make<Signal<Ref<Object>>>();
    _matchInvitationRejected = make<Signal<double>>();
    _popupShown = make<Signal<>>();
    _popupHidden = make<Signal<>>();
}

void MatchSignals::destroy()
{
    instance = nullptr;
    _matchStarting = DestroyUtils::destroy(_matchStarting);
    _matchUpdate = DestroyUtils::destroy(_matchUpdate);
    _matchCompleted = DestroyUtils::destroy(_matchCompleted);
    _matchInvitationRejected = DestroyUtils::destroy(_matchInvitationRejected);
    _popupShown = DestroyUtils::destroy(_popupShown);
    _popupHidden = DestroyUtils::destroy(_popupHidden);
}
