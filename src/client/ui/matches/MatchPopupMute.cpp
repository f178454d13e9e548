/*
 * Tracks one static holder that hold() overwrites, so release() and end() calls from an earlier
 * popup return without touching the music or the signals.
 */
#include "ui/matches/MatchPopupMute.h"

#include "MatchSignals.h"
#include "pm/FriendMatchInvitationPm.h"
#include "v00/ui/slot/matches/MatchSoundPlayer.h"
#include "v00/ui/slot/tournaments/ContestHelper.h"

void MatchPopupMute::hold(Ref<Object> holder)
{
    _holder = holder.get();
    FriendMatchInvitationPm::instance->disableNotifications();
}

void MatchPopupMute::start()
{
    MatchSignals::instance->popupShown->dispatch();
    MatchSoundPlayer::startBackground();
}

void MatchPopupMute::release(Ref<Object> holder, bool allowInvitations)
{
    // `_holder` stays set here, because end() must still recognise the same popup afterwards.
    if (_holder != holder.get())
        return;
    MatchSoundPlayer::stopBackground(0.5);
    // An active contest keeps invitations off, even if the caller allows them.
    if (allowInvitations && !ContestHelper::isContestActive())
        FriendMatchInvitationPm::instance->enableNotifications();
}

void MatchPopupMute::end(Ref<Object> holder)
{
    if (_holder != holder.get())
        return;
    _holder = nullptr;
    MatchSignals::instance->popupHidden->dispatch();
}
