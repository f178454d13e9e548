/*
 * Runs one invitation as a state machine over _phase. A random search starts with a button, while
 * a known opponent is polled as soon as the popup is shown. requestOrPoll() sends a new request or
 * asks about a known id, and the answer comes through a shared signal to onInvitationResponse(),
 * which polls again, withdraws, settles or goes on to the match. An approval loads the match art,
 * plays the announcement and ends in enterMatch(). Closing the popup while it is still asking
 * withdraws the invitation, and then removes the listener and the timer.
 */
#include "ui/matches/MatchInvitationPopup.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/tasks/ITask.h"
#include "common/tasks/TaskRace.h"
#include "common/tasks/TaskSequence.h"
#include "common/tweens/TweenUtils.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "data/lobby/RoomState.h"
#include "data/matches/MatchData.h"
#include "data/matches/MatchInvitation.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "pm/CoinLedger.h"
#include "pm/FriendMatchInvitationPm.h"
#include "pm/InsufficientFundsHelper.h"
#include "pm/LobbyPm.h"
#include "pm/MatchInvitationPm.h"
#include "pm/MatchTrackingPm.h"
#include "pm/ProfilePicturesCache.h"
#include "pm/UserPm.h"
#include "ui/application/lazy/LazyFeature.h"
#include "ui/matches/MatchInviteFriendsPopup.h"
#include "ui/matches/MatchPanels.h"
#include "ui/matches/MatchPopupMute.h"
#include "ui/rooms/SharedRoomManager.h"
#include "ui/rooms/SharedSlotRoomVars.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/matches/MatchSoundPlayer.h"
#include "v00/ui/slot/tournaments/ContestHelper.h"

using Role = MatchSoundRole;
using Status = MatchInvitationStatus;

// Counted from the arrival of an answer, not from the sending of a request, so a slow server
// doesn't get overlapping polls.
static constexpr int kPollIntervalMs = 2000;

static void showInsufficientFunds() { InsufficientFundsHelper::showInsufficientFundsPopups("join_match", "Coins"); }

static void stopPollingSound() { MatchSoundPlayer::instance()->stopSound(Role::PollingInvitationRequest); }

// Used twice: popupShown() asks for the disk level early, and onApproved() asks for the GPU level
// when the match is about to start.
static Ref<ITask> loadingOfMatch(Ref<AvailabilityLevel> level)
{
    return RaraPakAvailabilityTask::getTaskRace(LazyFeature::OrvixMatchesDuringMatch->urlsAsStrings(), level);
}

MatchInvitationPopup::MatchInvitationPopup(
    Ref<FriendMatchInvitationInfo> friendInvitationInfo, Ref<MatchInvitationInfo> matchInvitationInfo)
    : _matchInvitationInfo(matchInvitationInfo), _friendInvitationInfo(friendInvitationInfo),
      profilePicturesCache(make<ProfilePicturesCache>(2, "Slot Match Invitation Popup"))
{
    _closePopupOnBackButton = true;
}

// ---- The popup ----

void MatchInvitationPopup::showImpl()
{
    // Needs a matching release() and end(). beforeClosePopup() and popupHidden() make these calls,
    // also when the popup closes before its clip exists.
    MatchPopupMute::hold(this);
    initOnFeatureLoaded(LazyFeature::OrvixMatchesInvitationPopup, {this, &MatchInvitationPopup::init});
}

void MatchInvitationPopup::init()
{
    popup = GuiUtils::createClip("com.orvanta.matches.MatchInvitationPopup");
    player1 = make<MatchInvitationPlayerView>(popup->fishRaraClip("player1"), profilePicturesCache);
    player2 = make<MatchInvitationPlayerView>(popup->fishRaraClip("player2"), profilePicturesCache);
    auto user = UserPm::instance->user;
    player1->updateInvitingUser(user->firstName, user->fbUserId, UserPm::instance->levelNumber());
    player2->updateInvitedUser(_friendInvitationInfo);
    // The bet can be changed only if the invitation doesn't bring one.
    _matchBetControlPanel = make<MatchBetControlPanel>(
        popup->fishRaraClip("betControlPanel"), _matchInvitationInfo->betAmount, !_matchInvitationInfo->hasBetAmount());
    _matchHistoryView = make<MatchHistoryView>(popup);
    invitationStatusLabel = make<MatchInvitationStatusLabel>(popup->fishRaraClip("invitationStatusLabel"));
    invitationStatusLabel->clearText();
    _inviteRandomPlayerButton = popup->fishSmartButton("inviteRandomPlayerButton");
    _inviteFriendsButton = popup->fishSmartButton("inviteFriendsButton");
    _closeButton = popup->fishSmartButton("closeButton", {this, &MatchInvitationPopup::onCloseClicked});

    // A random search waits for a button. _phase stays at Choosing until then, so closing the
    // popup has nothing to withdraw.
    if (isRandomInvitation()) {
        FriendMatchInvitationPm::instance->enableNotifications();
        popup->gotoAndStop("#Initial");
        _inviteRandomPlayerButton->clicked()->add(this, &MatchInvitationPopup::onInviteRandomPlayer);
        _inviteFriendsButton->clicked()->add(this, &MatchInvitationPopup::onInviteFriends);
        return;
    }
    _inviteRandomPlayerButton->setVisible(false);
    disableMatchControls();
    popup->gotoAndPlay("#KnownOpponent");
    invitationStatusLabel->setText("WAITING FOR " + opponentName() + "...", true);
    _matchHistoryView->updateTextsByInvitation(_friendInvitationInfo);
}

void MatchInvitationPopup::popupShown()
{
    MatchPopupMute::start();
    // std::exchange reads the static flag and clears it in one step, so later popups in the same
    // run stay without the voice.
    if (std::exchange(isFirstTimeDuringApp, false))
        MatchSoundPlayer::play(Role::WelcomeVoiceOver);
    loadingOfMatch(AvailabilityLevel::Disk)->execute();
    if (!isRandomInvitation())
        startPolling();
}

// Every poll reads the bet from the panel again, so the panel must be locked before polling
// starts. Removing the click listeners also keeps a second click from starting another search.
void MatchInvitationPopup::disableMatchControls()
{
    _matchBetControlPanel->disableButtons();
    _inviteRandomPlayerButton->clicked()->removeAll();
    _inviteFriendsButton->clicked()->removeAll();
}

// pollLater() calls this after each pending answer. A button that is already visible is left
// alone, so the fade-in doesn't start again every time.
void MatchInvitationPopup::setCloseButtonVisible(bool visible)
{
    if (!visible)
        _closeButton->setVisible(false);
    else if (!_closeButton->visible())
        TweenUtils::show(_closeButton->displayObject(), 0.5);
}

Text MatchInvitationPopup::opponentName() const
{
    // A missing name and the name "Mobile" both count as unknown. "Anna" becomes "ANNA", but
    // "Mobile" becomes "MOBILE" and then "OPPONENT".
    Text name = Text(_friendInvitationInfo ? _friendInvitationInfo->opponentName.orEmpty() : "").toUpper();
    return name && name != "MOBILE" ? name : "OPPONENT";
}

double MatchInvitationPopup::defaultRoomId()
{
    return SlotRoomManager::isActive() ? SlotRoomManager::instance->roomId()
                                       : LobbyPm::instance->getMostPromotedRoomId();
}

// The room of a friend's invitation comes first, then a room chosen for the match, and then the
// default room.
double MatchInvitationPopup::roomId() const
{
    if (_friendInvitationInfo)
        return _friendInvitationInfo->roomId;
    return _matchInvitationInfo->hasRoomId() ? _matchInvitationInfo->roomId : defaultRoomId();
}

// The id last reported by the server goes before the one that came with the friend's invitation.
// After a NotExist answer a random search gets -1 here, which makes the next poll send a new
// request.
double MatchInvitationPopup::invitationId() const
{
    return _matchInvitation     ? _matchInvitation->id
        : _friendInvitationInfo ? _friendInvitationInfo->matchInvitationId
                                : -1;
}

// ---- The player's actions ----

bool MatchInvitationPopup::checkBet()
{
    // A bet may use up the whole balance: with 500 coins a bet of 500 passes, and one of 501
    // doesn't.
    if (_matchBetControlPanel->getBetAmount() <= UserPm::instance->userBalanceModel())
        return true;
    showInsufficientFunds();
    return false;
}

void MatchInvitationPopup::onInviteRandomPlayer()
{
    if (!checkBet())
        return;
    disableMatchControls();
    MatchSoundPlayer::play(Role::InviteButtonClick);
    popup->gotoAndPlay("#FindingRandomOpponent");
    invitationStatusLabel->setText("FINDING AN OPPONENT");
    player2->switchToFindingMode();
    startPolling();
    FriendMatchInvitationPm::instance->rejectLastInvitation();
}

void MatchInvitationPopup::onInviteFriends()
{
    if (!checkBet())
        return;
    disableMatchControls();
    // The new popup gets the bet that was chosen here. Nothing has been sent yet, so closing this
    // popup withdraws nothing.
    make<MatchInviteFriendsPopup>(_matchBetControlPanel->getBetAmount())->show();
    closePopup();
}

// Clicks after an approval are ignored, because enterMatch() closes the popup itself when the
// announcement is over.
void MatchInvitationPopup::onCloseClicked()
{
    if (_phase != Phase::Approved)
        closeOnce();
}

// A click, a server answer and the end of an animation can all ask for closing. Only the first one
// may reach closePopup().
void MatchInvitationPopup::closeOnce()
{
    if (!isClosing())
        closePopup();
}

void MatchInvitationPopup::beforeClosePopup()
{
    // Only Asking has an open invitation. Choosing has sent nothing, Withdrawn has already called
    // withdraw(), and Settled and Approved have their final answer.
    if (_phase == Phase::Asking)
        withdraw();
    stopPollingSound();
    MatchInvitationPm::instance->invitationResponse()->remove(this, &MatchInvitationPopup::onInvitationResponse);
    TimeoutHelper::clearTimeoutById(nextPollSchedule);

    // Another popup may have been registered in the meantime, so the entry is cleared only if it
    // still points to this one.
    if (auto& opened = MatchInvitationPm::instance->openedMatchInvitationPopup; opened == this)
        opened = nullptr;
    MatchPopupMute::release(this, _phase != Phase::Approved);
    // popupHidden() isn't called for a popup that never appeared.
    if (!popup)
        MatchPopupMute::end(this);
}

void MatchInvitationPopup::popupHidden()
{
    endCallbacks(this);
    MatchPopupMute::end(this);
    _matchInvitation = nullptr;
    DestroyUtils::destroyAll(arrayOf(player1, player2, _matchBetControlPanel, _inviteRandomPlayerButton,
        _inviteFriendsButton, _closeButton, profilePicturesCache));
}

// ---- Polling the server ----

void MatchInvitationPopup::startPolling()
{
    FriendMatchInvitationPm::instance->disableNotifications();
    _phase = Phase::Asking;
    if (isRandomInvitation())
        MatchSoundPlayer::instance()->playSoundInfinitely(Role::PollingInvitationRequest);
    // The listener is added before the first request, so that even an immediate answer is heard.
    MatchInvitationPm::instance->invitationResponse()->add(this, &MatchInvitationPopup::onInvitationResponse);
    requestOrPoll();
}

void MatchInvitationPopup::requestOrPoll()
{
    double bet = _matchBetControlPanel->getBetAmount(), id = invitationId();
    // A known id is only watched. An id of -1, from a random search or from a friend's invitation
    // that has no id yet, needs a new request.
    if (id != -1) {
        MatchInvitationPm::instance->watchMatchInvitationStatus(id, bet);
        FriendMatchInvitationPm::instance->markInvitationAsWatched(id);
        return;
    }
    // Kept until the answer arrives: isMeantForThis() recognizes the answer by this object, and
    // withdraw() needs it while there is no id.
    _request =
        make<MatchInvitationRequest>(roomId(), _friendInvitationInfo ? _friendInvitationInfo->opponentUserId : -1,
            _matchInvitationInfo->isRematch, _matchInvitationInfo->isForced, bet, UserInvitationStatus::Watching);
    MatchInvitationPm::instance->inviteMatch(_request);
}

void MatchInvitationPopup::pollLater()
{
    setCloseButtonVisible(true);
    // Clearing the old timer first keeps at most one poll scheduled.
    TimeoutHelper::clearTimeoutById(nextPollSchedule);
    nextPollSchedule = TimeoutHelper::invokeLater({this, &MatchInvitationPopup::requestOrPoll}, kPollIntervalMs);
}

// An unanswered request has no id to cancel, so its withdrawal is left to wait for the answer.
// With an id, a random invitation is cancelled, while one with a known opponent is only unwatched.
// The phase changes first, so that the next pending answer closes the popup instead of polling on.
void MatchInvitationPopup::withdraw()
{
    _phase = Phase::Withdrawn;
    TimeoutHelper::clearTimeoutById(nextPollSchedule);
    auto pm = MatchInvitationPm::instance;
    if (_request)
        pm->withdrawOnceAnswered(_request);
    else if (double id = invitationId(); id != -1)
        isRandomInvitation() ? pm->cancelMatchInvitation(id) : pm->unwatchMatchInvitation(id);
}

// Returns false for answers to an earlier popup, which can still arrive.
bool MatchInvitationPopup::isMeantForThis(const MatchInvitation& invitation) const
{
    // Answers to a status query are compared by id: if this popup has id 7, an answer about id 5
    // is dropped. Other answers must carry the very request object sent from here, or none at all.
    if (auto known = as<MatchInvitationIdRequest>(invitation.request))
        return known->matchInvitationId == invitationId();
    return !invitation.request || invitation.request == _request;
}

void MatchInvitationPopup::onInvitationResponse(Ref<MatchInvitation> invitation)
{
    // Settled and Approved are final, so a late answer can't start polling or enter the match
    // twice. Withdrawn still listens, because an approval that crosses the withdrawal leads into
    // the match.
    if (!isMeantForThis(*invitation) || _phase == Phase::Settled || _phase == Phase::Approved)
        return;
    _request = nullptr;
    _matchInvitation = invitation;
    auto status = invitation->status;
    if (status == Status::Pending || status == Status::NotExist) {
        // Forgetting the invitation makes invitationId() fall back to the friend's id or to -1.
        if (status == Status::NotExist)
            _matchInvitation = nullptr;
        _phase == Phase::Withdrawn ? closeOnce() : pollLater();
    } else if (status == Status::CancelPending) {
        // The first such answer while Asking withdraws at once. Only the ones after it wait for
        // the poll interval.
        setCloseButtonVisible(true);
        // Repeat this as long as the server says so.
        if (_phase == Phase::Withdrawn)
            nextPollSchedule = TimeoutHelper::invokeLater({this, &MatchInvitationPopup::withdraw}, kPollIntervalMs);
        else
            withdraw();
    } else if (status == Status::Approved && invitation->matchData()) {
        onApproved();
    } else if (status && !(status == Status::Approved)) {
        // Any other status that isn't null ends the invitation. An approval without match data is
        // kept out here and reaches the error below.
        settle(invitation);
    } else {
        throw Error("Unknown Match Invitation Status: " + Value(status).toText());
    }
}

// Ends the invitation if it has led to no match.
void MatchInvitationPopup::settle(Ref<MatchInvitation> invitation)
{
    // Set before closeOnce() can run, because beforeClosePopup() would otherwise withdraw an
    // invitation that is already over.
    _phase = Phase::Settled;
    TimeoutHelper::clearTimeoutById(nextPollSchedule);
    setCloseButtonVisible(false);
    stopPollingSound();
    // After a random search there is no friend's invitation, so this takes the opponent's side
    // from "#Finding" back to "#Empty".
    player2->updateInvitedUser(_friendInvitationInfo);
    if (invitation->status == Status::Rejected) {
        invitationStatusLabel->setText(opponentName() + " CAN'T PLAY RIGHT NOW");
        ClipUtils::gotoAndPlay(popup, "#OpponentRejectedMatch", {this, &MatchInvitationPopup::closeOnce});
    } else if (invitation->status == Status::CancelledInvitingAppUserHasActiveMatchInRoom) {
        invitationStatusLabel->clearText();
        ClipUtils::gotoAndPlay(popup, "#AppUserHasActiveMatchInRoom", {this, &MatchInvitationPopup::offerActiveMatch});
    } else {
        closeOnce();
        if (invitation->status == Status::CancelledInsufficientFunds)
            showInsufficientFunds();
    }
}

void MatchInvitationPopup::offerActiveMatch()
{
    MatchSoundPlayer::stopBackground(1);
    auto goOn = [this] {
        double room = roomId();
        closeOnce();
        SharedRoomManager::loginToRoom(room);
    };
    // settle() has hidden the close button. If the clip has no button to continue with, it is
    // shown again so that the player can leave.
    if (!popup->fishSmartButton("continueActiveMatchButton", {this, goOn}))
        setCloseButtonVisible(true);
}

// ---- Entering the match ----

void MatchInvitationPopup::onApproved()
{
    // From here on the close button, the close key and further answers are ignored, even while the
    // art is still loading.
    _phase = Phase::Approved;
    TimeoutHelper::clearTimeoutById(nextPollSchedule);
    MatchInvitationPm::instance->markApprovalAsTaken(_matchInvitation->id);
    if (auto user = _matchInvitation->roomState->user)
        UserPm::instance->updateUserData(user->score, CoinLedger::balanceAfter(user->balance, user), false, false);
    auto loading = loadingOfMatch(AvailabilityLevel::GPU);
    // A failed load also goes on to the announcement. It only passes false, which makes
    // enterMatch() log in to the room instead of starting the match in place.
    loading->getCompleteSignal()->addOnce(this, &MatchInvitationPopup::announceMatch, true);
    loading->getErrorSignal()->addOnce(this, [this] { announceMatch(false); });
    loading->execute();
}

void MatchInvitationPopup::announceMatch(bool hasAssets)
{
    setCloseButtonVisible(false);
    stopPollingSound();
    MatchSoundPlayer::stopBackground(1);
    auto match = _matchInvitation->matchData();
    auto steps = make<TaskSequence>();
    // The match is entered from the complete signal, so a sound or an animation that fails must
    // not stop the sequence.
    steps->setSkipsFailures(true);
    // Captures by reference, as it is called only within this method. The inner step runs later
    // and therefore copies the text.
    auto announce = [&](const char* sound, Text text, const char* label) {
        steps->appendMethod(MatchSoundPlayer::playing(sound));
        steps->appendMethod({this, [this, text] { invitationStatusLabel->setText(text); }});
        steps->appendClipPlay(popup, label);
    };
    // A random opponent is introduced first, so this case plays two announcements. A known
    // opponent gets only the second.
    if (isRandomInvitation()) {
        player2->updateAcceptingUser(match->getOpponent());
        _matchHistoryView->updateTextByMatchData(match);
        announce(Role::RandomOpponentFound, "OPPONENT FOUND", "#OpponentFound");
    }
    announce(Role::MatchApproved, "STARTING MATCH", "#OpponentAcceptedMatch");
    steps->getCompleteSignal()->addOnce(this, &MatchInvitationPopup::enterMatch, match, hasAssets);
    steps->execute();
}

// The match comes as an argument because closing leads to popupHidden(), which clears
// _matchInvitation.
void MatchInvitationPopup::enterMatch(Ref<MatchData> match, bool hasAssets)
{
    closeOnce();
    FriendMatchInvitationPm::instance->disableNotifications();
    // Other rooms, and a room that is busy, are entered again. The login to the room then brings the match.
    auto room = SlotRoomManager::instance;
    // The match starts in place only if all of these hold. For a match in room 12 while the player
    // is in room 8, the login below is used.
    if (hasAssets && room && room->roomId() == match->roomId && room->isMainGameStateIdle()
        && !ContestHelper::isContestActive()) {
        MatchTrackingPm::instance->setRunningMatchId(match->matchId);
        MatchInvitationPm::instance->matchStarting()->dispatchInTurns(match);
        return;
    }
    MatchTrackingPm::instance->clearRunningMatchId();
    // Set before the login starts, so that the flag is already there while the room is being
    // entered.
    SharedSlotRoomVars::instance()->loginToMatch = true;
    SharedRoomManager::loginToRoom(match->roomId);
}
