/*
 * Follows a match to its end and then presents the result. check, poll and onPolled form a loop
 * that asks for the match's data after a delay, until the data says that the match is finished.
 * showResult then leaves the loop and runs a sequence, at whose end the popup starts to look for
 * the opponent's rematch request. Closing is possible in each of these phases, so beforeClosePopup
 * stops the timer, the sequence and the listeners alike. The slot's controls are enabled again
 * only when the popup is hidden, or at closing if there was no clip to show.
 */
#include "v00/ui/slot/matches/MatchCompletedPopup.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/TickupHelper.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "data/matches/MatchData.h"
#include "data/matches/MatchInvitation.h"
#include "platform/log/Log.h"
#include "pm/FriendMatchInvitationPm.h"
#include "pm/MatchInvitationPm.h"
#include "pm/MatchTrackingPm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/lazy/LazyFeature.h"
#include "ui/matches/MatchPanels.h"
#include "ui/matches/MatchPopupMute.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/matches/MatchPlayersView.h"
#include "v00/ui/slot/matches/MatchSoundPlayer.h"

static constinit Log logger(MatchCompletedPopup::record);

using Role = MatchSoundRole;

MatchCompletedPopup::MatchCompletedPopup(Ref<MatchData> matchData) : _matchData(matchData)
{
    _closePopupOnBackButton = true;
}

void MatchCompletedPopup::showImpl()
{
    // Taken before the package is loaded, and released in beforeClosePopup, so a popup that closes
    // without ever having a clip gives it up too.
    MatchPopupMute::hold(this);
    initOnFeatureLoaded(LazyFeature::OrvixMatchesEndedPopup, {this, &MatchCompletedPopup::init});
}

void MatchCompletedPopup::init()
{
    // The room was left while it loaded.
    if (!SlotRoomManager::isActive())
        return closePopup();
    popup = GuiUtils::createClip("com.orvanta.matches.MatchCompletedPopup");
    popup->fishSmartButton("closeButton", {this, &MatchCompletedPopup::onCloseClicked});
    _rematchButton = popup->fishSmartButton("rematchButton");
    _rematchButton->setVisible(false);
    _historyView = make<MatchHistoryView>(popup);
    _historyView->updateTextByMatchData(_matchData);
    _betPanel = make<MatchBetControlPanel>(popup->fishRaraClip("betControlPanel"), _matchData->userEntryFee, true);
    // These views install no listeners. The popup passes each new state to the opponent's view
    // itself, in check.
    std::tie(_player0, _player1) = MatchPlayersView::createPair(popup, _matchData, false);
    _player1->updateLeaderIndicator(false);
    ClipUtils::fishAndStop(_player1->component(), "playerMatchStatus", "#Playing");
    // Stored before the first check, which therefore finds no change and plays no sound on
    // opening.
    _opponentSpinRemaining = _matchData->getOpponent()->spinRemaining;
    check(_matchData);
}

void MatchCompletedPopup::beforeShowPopup() { MatchPopupMute::start(); }

// ---- Waiting for the opponent ----

void MatchCompletedPopup::check(Ref<MatchData> matchData)
{
    _player1->updateOpponentData(matchData);
    if (matchData->finished())
        return showResult(matchData);
    int left = matchData->getOpponent()->spinRemaining;
    // The exchange stores the new count and yields the old one, so the sound marks a change that
    // ends at 5 or below: 7 to 5 plays it, 5 to 5 doesn't, 5 to 4 plays it again.
    if (std::exchange(_opponentSpinRemaining, left) != left && left <= 5)
        MatchSoundPlayer::play(Role::OpponentLastSpin);
    _pendingPoll = invokeLaterInRoom({this, &MatchCompletedPopup::poll}, 1000);
}

void MatchCompletedPopup::poll()
{
    logger.debug("Polling Match Data {0}", _matchData->matchId);
    // The listener is added before the request is sent, so that even an immediate answer finds it.
    // It is used once, and the next poll adds it again.
    MatchTrackingPm::instance->matchDataResponseArrived()->addOnce(this, &MatchCompletedPopup::onPolled);
    MatchTrackingPm::instance->requestMatchData(_matchData->matchId);
}

void MatchCompletedPopup::onPolled(Ref<MatchData> matchData)
{
    // A null answer, or one for another match, leaves the data as it was. check still runs with
    // the old data, because it is what schedules the next poll.
    if (matchData && matchData->matchId == _matchData->matchId)
        _matchData = matchData;
    check(_matchData);
}

// ---- The result ----

void MatchCompletedPopup::showResult(Ref<MatchData> matchData)
{
    ClipUtils::fishAndStop(_player1->component(), "playerMatchStatus", "#Completed");
    _rematchButton->setVisible(true);
    _player0->showWinner(matchData->matchUserResult);
    matchData->updateMatchesWonInternally();
    _rematchInvitation = FriendMatchInvitationInfo::fromEndedMatch(matchData);
    MatchTrackingPm::instance->acknowledgeMatch(matchData->matchId);
    FriendMatchInvitationPm::instance->increaseMatchInvitationFrequency();
    // Set before the sequence runs, so closing the popup during the animation already counts as
    // having seen the result.
    _isResultDisplayed = true;

    // Must come before the sequence is built: it also sets _resultSoundRole, which playing() reads
    // below when the step is appended, not when it runs.
    auto message = createResultMessage(matchData);
    auto steps = _resultSequence = make<TaskSequence>();
    steps->appendFrameDelay(1000);
    steps->appendMethod({this, [this, message] { popup->addChild(message); }});
    steps->appendMethod(MatchSoundPlayer::playing(_resultSoundRole));
    steps->appendClipPlay(message, "#Show");
    steps->appendMethod({this, [this, matchData] {
                             for (auto& player : {_player0, _player1})
                                 if (auto stats = player->component()->fishRaraClip("stats"))
                                     stats->gotoAndPlayIfExists("#Hide");
                             _historyView->updateOnMatchEnded(matchData);
                         }});
    steps->appendFrameDelay(500);
    steps->appendClipPlay(popup, "#MatchEnded");
    // The button is visible from the start of the sequence, but a click has an effect only from
    // this step on.
    steps->appendMethod(
        {this, [this] { _rematchButton->clicked()->addOnce(this, &MatchCompletedPopup::onRematchClicked); }});
    // The search for a request waits for the whole sequence, so "#RematchRequested" can't
    // interrupt the result's animation.
    steps->getCompleteSignal()->addOnce(this, &MatchCompletedPopup::lookForRematchRequest);
    steps->execute();
}

Ref<RaraClip> MatchCompletedPopup::createResultMessage(Ref<MatchData> matchData)
{
    bool isTie = matchData->matchUserResult == MatchUserResult::Tie;
    bool isWin = matchData->matchUserResult == MatchUserResult::Win;
    _resultSoundRole = isTie ? Role::MatchResultTie : isWin ? Role::MatchResultWin : Role::MatchResultLose;
    auto message = GuiUtils::createClip(Text("com.orvanta.matches.")
        + (isTie        ? "Tie"
                : isWin ? "PlayerWon"
                        : "PlayerLost"));
    // Only a win has an amount to count up. A winning clip without this label is shown without
    // one.
    if (auto amount = isWin ? TickupHelper::fish(message, "winAmountLabel") : nullptr)
        amount->tickup(
            matchData->getAppUser()->matchWinAmount, message->getClientProperty("tickUpDuration", 0).toNumber());
    scaleForPlatform(message);
    return message;
}

void MatchCompletedPopup::lookForRematchRequest()
{
    auto invitations = FriendMatchInvitationPm::instance;
    // Searches with the invitation made from the ended match. If there is no request yet, the
    // method is called again when new invitations arrive, and repeats this until one fits.
    auto request = invitations->findAndRemoveNotification(_rematchInvitation);
    if (!request)
        return invitations->newInvitationsArrived()->addOnce(this, &MatchCompletedPopup::lookForRematchRequest);
    // From here on, the opponent's request takes the place of the invitation made locally, so that
    // both rejecting and accepting refer to it.
    _rematchInvitation = request;
    _isRematchRequestedByOpponent = true;
    invitations->resetMatchInvitationFrequency();
    popup->gotoAndPlayIfExists("#RematchRequested");
    _rematchButton->setPrefix("Enhance");
    MatchSoundPlayer::play(Role::OpponentAsksForRematch);
}

// ---- Leaving ----

void MatchCompletedPopup::onCloseClicked()
{
    // Three cases: closing before the result raises the invitation frequency, closing with an open
    // request rejects that request, and closing after the result without a request does neither.
    if (!_isResultDisplayed)
        FriendMatchInvitationPm::instance->increaseMatchInvitationFrequency();
    else if (_isRematchRequestedByOpponent)
        MatchInvitationPm::instance->rejectMatchInvitation(_rematchInvitation->matchInvitationId);
    MatchInvitationPm::instance->openRandomMatchInvitationPopup();
    closePopup();
}

void MatchCompletedPopup::onRematchClicked()
{
    MatchSoundPlayer::play(Role::InviteButtonClick);
    MatchInvitationPm::instance->openFriendMatchInvitationPopup(_rematchInvitation, true, false);
    closePopup();
}

void MatchCompletedPopup::beforeClosePopup()
{
    _pendingPoll = clearTimeoutInRoom(_pendingPoll);
    _resultSequence = DestroyUtils::destroy(_resultSequence);
    auto tracking = MatchTrackingPm::instance;
    // An answer still on its way would otherwise reach check, which could start a new timer for a
    // popup that is closing.
    tracking->matchDataResponseArrived()->remove(this, &MatchCompletedPopup::onPolled);
    FriendMatchInvitationPm::instance->newInvitationsArrived()->remove(
        this, &MatchCompletedPopup::lookForRematchRequest);
    // The id is cleared only if it is still this match's, so another match that is running keeps
    // its own.
    if (tracking->currentRunningMatchId() == _matchData->matchId)
        tracking->clearRunningMatchId();
    // The result is still unseen, so the match has to be tracked further without the popup.
    if (!_isResultDisplayed)
        tracking->trackActiveMatches();
    MatchPopupMute::release(this, false);
    // The popup's package couldn't be loaded.
    if (!popup)
        giveRoomBack();
}

void MatchCompletedPopup::giveRoomBack()
{
    // The room can be gone, for example when init closed the popup because no room was active. The
    // mute is ended in either case.
    if (auto room = SlotRoomManager::instance; room && room->slotMainStage())
        room->slotMainStage()->setSlotControlsEnabled(true);
    MatchPopupMute::end(this);
}

void MatchCompletedPopup::popupHidden()
{
    giveRoomBack();
    DestroyUtils::destroyAll(arrayOf(_player0, _player1, _rematchButton, _betPanel));
}
