/*
 * Turns the player's actions on match invitations into requests for the dispatcher, and handles
 * what comes back in onMatchInvitationResponse(). Each answer first settles a withdrawn request,
 * then goes to the listeners of invitationResponse(), and at last opens a popup if it is an
 * approval that no listener has taken. init() has to run first, because it creates that signal.
 */
#include "pm/MatchInvitationPm.h"

#include "MatchSignals.h"
#include "data/lobby/RoomState.h"
#include "data/matches/MatchInvitation.h"
#include "data/user/User.h"
#include "pm/CoinLedger.h"
#include "services/matches/MatchCommand.h"
#include "ui/matches/MatchInvitationPopup.h"
#include "ui/matches/MatchPopupMute.h"
#include "ui/notification/GameNotificationMessage.h"

void MatchInvitationPm::init()
{
    instance = this;
    _invitationResponse = make<Signal<Ref<MatchInvitation>>>();
}

Ref<Signal<Ref<Object>>> MatchInvitationPm::matchStarting() const { return MatchSignals::instance->matchStarting; }

Ref<Signal<double>> MatchInvitationPm::matchInvitationRejected() const
{
    return MatchSignals::instance->matchInvitationRejected;
}

void MatchInvitationPm::openRandomMatchInvitationPopup()
{
    openMatchInvitationPopup(nullptr, make<MatchInvitationInfo>(-1, -1, false, false));
}

void MatchInvitationPm::openFriendMatchInvitationPopup(
    Ref<FriendMatchInvitationInfo> invitation, bool rematch, bool forced)
{
    // Keeps the sounds muted while one popup replaces the other.
    MatchPopupMute::hold(this);
    // The field is emptied before the popup closes, so code that runs during the close doesn't
    // find the old popup there.
    if (auto last = std::exchange(openedMatchInvitationPopup, nullptr))
        last->popupCloseRequest();
    openMatchInvitationPopup(invitation, make<MatchInvitationInfo>(-1, -1, rematch, forced));
}

void MatchInvitationPm::openMatchInvitationPopup(
    Ref<FriendMatchInvitationInfo> invitation, Ref<MatchInvitationInfo> matchInvitationInfo)
{
    openedMatchInvitationPopup = make<MatchInvitationPopup>(invitation, matchInvitationInfo);
    openedMatchInvitationPopup->show();
}

void MatchInvitationPm::inviteMatch(Ref<MatchInvitationRequest> request) { dispatcher(request); }

void MatchInvitationPm::watchMatchInvitationStatus(double matchInvitationId, double betAmount)
{
    dispatcher(make<WatchMatchInvitationStatusRequest>(matchInvitationId, betAmount));
}

void MatchInvitationPm::cancelMatchInvitation(double matchInvitationId)
{
    dispatcher(make<CancelMatchInvitationRequest>(matchInvitationId));
}

void MatchInvitationPm::unwatchMatchInvitation(double matchInvitationId)
{
    dispatcher(make<UnwatchMatchInvitationRequest>(matchInvitationId));
}

void MatchInvitationPm::withdrawOnceAnswered(Ref<MatchInvitationRequest> request) { _withdrawn.push_back(request); }

void MatchInvitationPm::rejectMatchInvitation(double matchInvitationId)
{
    dispatcher(make<RejectMatchInvitationRequest>(matchInvitationId));
    // Doesn't wait for the server, so listeners can drop the invitation at once.
    matchInvitationRejected()->dispatch(matchInvitationId);
}

void MatchInvitationPm::onMatchInvitationResponse(Ref<MatchInvitation> invitation)
{
    auto status = invitation->status;
    // The erase stands first, so the request is forgotten whatever the status is. Only an
    // invitation that is still pending has to be called off.
    if (std::erase(_withdrawn, invitation->request) > 0
        && (status == MatchInvitationStatus::Pending || status == MatchInvitationStatus::CancelPending)) {
        // The id -1 stands for a random opponent, and such invitations need a different request
        // than those between friends.
        if (as<MatchInvitationRequest>(invitation->request)->opponentUserId == -1)
            cancelMatchInvitation(invitation->id);
        else
            unwatchMatchInvitation(invitation->id);
    }
    // Must come before the check below, because the popup that goes on with the match calls
    // markApprovalAsTaken() while it handles this signal. If it has marked invitation 42, the
    // check finds the same id and opens no second popup.
    _invitationResponse->dispatch(invitation);

    // The player has cancelled the invitation too late, so the match has started and the fee was paid.
    if (status == MatchInvitationStatus::Approved && invitation->matchData() && invitation->id != _takenApprovalId) {
        // Keeps a repeated answer with the same id from opening another popup.
        markApprovalAsTaken(invitation->id);
        // This must happen here, because the player can close the next popup without starting the match.
        if (auto user = invitation->roomState->user)
            CoinLedger::takeBalance(user->balance, user);
        auto accepted = FriendMatchInvitationInfo::fromEndedMatch(invitation->matchData());
        accepted->matchInvitationId = invitation->id;
        openFriendMatchInvitationPopup(accepted, false, false);
    }
}
