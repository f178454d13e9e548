/*
 * Clears the shared instance and removes the listeners of all six signals on destruction.
 */
#include "MatchSignals.h"

void MatchSignals::destroy()
{
    instance = nullptr;
    for (Ref<SignalBase> signal : std::initializer_list<Ref<SignalBase>>{
             matchStarting, matchUpdate, matchCompleted, matchInvitationRejected, popupShown, popupHidden})
        signal->removeAll();
}
