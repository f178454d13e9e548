/*
 * Handles matches between two players, from the invitation to the result. Ids of friends'
 * invitations come from the login, push messages and polls; fetchNew() requests the unknown ones,
 * the answers wait in _matchInvitations, and offerNext() turns the newest into a notification.
 * Accepting it opens the popup of MatchInvitationPm, which also sends the player's own requests.
 * When the player leaves the room, MatchTrackingPm polls for the result, and a finished match in
 * turn makes FriendMatchInvitationPm poll faster. The models reach each other through their shared
 * instances, so these must exist before the signals arrive.
 */
#include "GameSignals.h"
#include "MatchSignals.h"
#include "com/kelvark/CoreUtils.h"
#include "common/utils/ListSearch.h"
#include "common/utils/TimeoutHelper.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/lobby/RoomState.h"
#include "data/matches/MatchData.h"
#include "data/matches/MatchInvitation.h"
#include "data/matches/MatchRequests.h"
#include "pm/CoinLedger.h"
#include "pm/FriendMatchInvitationPm.h"
#include "pm/LobbyPm.h"
#include "pm/MatchDefinitionPm.h"
#include "pm/MatchInvitationPm.h"
#include "pm/MatchTrackingPm.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"
#include "services/matches/MatchCommand.h"
#include "services/push/PushNotificationMessage.h"
#include "ui/application/ApplicationPm.h"
#include "ui/matches/MatchInvitationPopup.h"
#include "ui/notification/GameNotificationMessage.h"
#include "ui/notification/GameNotificationMessageService.h"
#include "ui/polling/DataPollingService.h"

using Schedule = DataPollingSchedulerId;

// Every 3 seconds within the window, else each minute. A window that is over has the start -1 afterwards.
static Ref<Schedule> scheduleFor(int& windowStart, int windowLength)
{
    // The start is the caller's own field, changed through the reference. With a start of 10000
    // and a length of 45000, the timer value 54999 still gives the fast schedule, while 55000
    // gives the slow one and sets the field to -1, so the window stays closed until a new start is
    // set.
    if (windowStart != -1 && CoreUtils::getTimer2() - windowStart < windowLength)
        return Schedule::Scheduler_3_Seconds;
    windowStart = -1;
    return Schedule::Scheduler_60_Seconds;
}

// ---- MatchInvitationPm ----

void MatchInvitationPm::init()
{
    instance = this;
    _invitationResponse = make<Signal<Ref<MatchInvitation>>>();
}

void MatchInvitationPm::destroy()
{
    // The signal is only emptied, so code that still holds it keeps a valid object without
    // listeners.
    instance = nullptr;
    _invitationResponse->removeAll();
    openedMatchInvitationPopup = nullptr;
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
    // Taking the popup out of the field first means that a nested call during the close can't
    // close it a second time.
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

// The request object itself is the key, because the invitation has no id until the server answers.
void MatchInvitationPm::withdrawOnceAnswered(Ref<MatchInvitationRequest> request) { _withdrawn.push_back(request); }

void MatchInvitationPm::rejectMatchInvitation(double matchInvitationId)
{
    dispatcher(make<RejectMatchInvitationRequest>(matchInvitationId));
    // FriendMatchInvitationPm listens to this too: it removes the invitation from its waiting list
    // and remembers the id.
    matchInvitationRejected()->dispatch(matchInvitationId);
}

void MatchInvitationPm::onMatchInvitationResponse(Ref<MatchInvitation> invitation)
{
    auto status = invitation->status;
    // Erasing comes before the test of the status, so an answer with any status removes the
    // request from the list. An invitation that is no longer pending has nothing left to cancel.
    if (std::erase(_withdrawn, invitation->request) > 0
        && (status == MatchInvitationStatus::Pending || status == MatchInvitationStatus::CancelPending)) {
        if (as<MatchInvitationRequest>(invitation->request)->opponentUserId == -1)
            cancelMatchInvitation(invitation->id);
        else
            unwatchMatchInvitation(invitation->id);
    }
    // Listeners get the answer before the approval is examined, which gives an open popup the
    // chance to claim it with markApprovalAsTaken(). Dispatching later would open a second popup
    // for a match that is already being continued.
    _invitationResponse->dispatch(invitation);

    // The player has left too late: the fee is paid, and the opponent plays.
    if (status == MatchInvitationStatus::Approved && invitation->matchData() && invitation->id != _takenApprovalId) {
        // Only the latest id is remembered, which is enough to ignore a repeated answer for the
        // same invitation.
        markApprovalAsTaken(invitation->id);
        // Here, because the player may close the next popup as well.
        if (auto user = invitation->roomState->user)
            CoinLedger::takeBalance(user->balance, user);
        auto accepted = FriendMatchInvitationInfo::fromEndedMatch(invitation->matchData());
        accepted->matchInvitationId = invitation->id;
        openFriendMatchInvitationPopup(accepted, false, false);
    }
}

// ---- FriendMatchInvitationPm ----

static constexpr int kFrequentInvitationPolls = 45000, kOfferAgainAfter = 2000, kForgetWatchedAfter = 5000,
                     kFirstPollAfter = 10000;

void FriendMatchInvitationPm::init()
{
    instance = this;
    _matchInvitations = make<List<Ref<FriendMatchInvitationInfo>>>();
    auto signals = GameSignals::instance;
    signals->pushNotificationMessageReceived->add({this, &FriendMatchInvitationPm::onPushMessage});
    signals->lobbyBecameVisible->addOnce({this, &FriendMatchInvitationPm::onFirstLobby});
    // The listener is added only after all models are initialized, because
    // MatchInvitationPm::instance may not be set yet when this init() runs.
    signals->applicationModelsInitialized->addOnce({this, [this] {
                                                        MatchInvitationPm::instance->matchInvitationRejected()->add(
                                                            {this, &FriendMatchInvitationPm::onRejected});
                                                    }});
}

void FriendMatchInvitationPm::destroy()
{
    instance = nullptr;
    _newInvitationsArrived->removeAll();
    _matchInvitations->clear();
    _knownIds->clear();
    _lastInvitation = nullptr;
}

void FriendMatchInvitationPm::onFirstLobby()
{
    auto ids = make<List<double>>();
    if (auto sent = ApplicationPm::instance->applicationLoginResponse()->appLoginMatchData;
        sent && sent->openInvitationIds)
        ids->append(*sent->openInvitationIds);
    // Pushes that arrived before the lobby was ready are added to the ids of the login. Duplicates
    // do no harm: with 5 and 7 from the login and 7 from a push, fetchNew() requests 5 and 7 once.
    ids->append(*_preAppInitializationInvitationIds);
    fetchNew(ids);
    // If fetchNew() found something new, it has already chosen the slow schedule. Otherwise, this
    // delayed call sets it.
    TimeoutHelper::invokeLater({this, &FriendMatchInvitationPm::resetMatchInvitationFrequency}, kFirstPollAfter);
}

void FriendMatchInvitationPm::onPushMessage(Ref<PushNotificationMessage> message)
{
    auto content = message->jsonObject.as<JSONObject>();
    if (message->type != "MatchInvitation" || !content)
        return;
    double id = content->getNumber("matchInvitationId");
    // Until the lobby is initialized, the id is only stored, and onFirstLobby() fetches it.
    // offerNext() needs the lobby to tell whether the room exists.
    if (LobbyPm::instance->initialized())
        fetchNew(make<List<double>>(std::vector{id}));
    else
        _preAppInitializationInvitationIds->push(id);
}

Ref<BaseOrvixRPCObject> FriendMatchInvitationPm::createDataPollingRequest()
{
    return make<GetOpenMatchInvitationIdsRequest>();
}

void FriendMatchInvitationPm::switchSchedule(Ref<Schedule> target)
{
    // Each poll answer ends up here, so an unchanged schedule must be left alone instead of being
    // registered again.
    if (target == _schedulerId)
        return;
    // The exchange stores the new schedule and hands the old one to the removal.
    DataPollingService::instance->removeDataPollingScheduler(std::exchange(_schedulerId, target), this);
    DataPollingService::instance->scheduleDataPolling(target, this, true);
}

void FriendMatchInvitationPm::increaseMatchInvitationFrequency()
{
    _frequentRequestStartTime = CoreUtils::getTimer2();
    switchSchedule(Schedule::Scheduler_3_Seconds);
}

void FriendMatchInvitationPm::resetMatchInvitationFrequency()
{
    _frequentRequestStartTime = -1;
    switchSchedule(Schedule::Scheduler_60_Seconds);
}

void FriendMatchInvitationPm::onGetOpenMatchInvitationIdsResponse(Ref<GetOpenMatchInvitationIdsResponse> response)
{
    if (response->openMatchInvitationIds)
        fetchNew(response->openMatchInvitationIds);
    // Must follow fetchNew(), which closes the fast window when it finds a new id. The search for
    // a rematch thus slows down as soon as an invitation turns up, and otherwise when the window
    // is over.
    switchSchedule(scheduleFor(_frequentRequestStartTime, kFrequentInvitationPolls));
}

void FriendMatchInvitationPm::fetchNew(Ref<List<double>> ids)
{
    auto newIds = make<List<double>>();
    for (double id : ids)
        if (!_knownIds->contains(id)) {
            // Marked as known before the answer arrives, so that a poll or push in the meantime
            // doesn't request the same invitation again. onRequestFailed() takes this back.
            _knownIds->push(id);
            newIds->push(id);
        }
    // Without new ids, no request is sent, and a fast window that is open goes on.
    if (newIds->isEmpty())
        return;
    dispatcher(make<GetOpenMatchInvitationsRequest>(newIds));
    resetMatchInvitationFrequency();
}

void FriendMatchInvitationPm::onRequestFailed(Ref<MatchRequestFailedMessage> message)
{
    // These ids were marked as known when the request was sent. If they stayed so, later polls
    // would skip them, and the player wouldn't see the invitations.
    if (auto fetch = as<GetOpenMatchInvitationsRequest>(message->request))
        for (double id : fetch->openMatchInvitationIds)
            forget(id);
}

void FriendMatchInvitationPm::onGetOpenMatchInvitationResponse(Ref<GetOpenMatchInvitationsResponse> response)
{
    for (auto& invitation : presentIn(response->invitations))
        _matchInvitations->push(invitation);
    // Dispatched before offerNext(), so a listener can still take an invitation out with
    // findAndRemoveNotification() before the player is asked about it.
    _newInvitationsArrived->dispatch();
    offerNext();
}

void FriendMatchInvitationPm::enableNotifications()
{
    _notificationEnabled = true;
    offerNext();
}

void FriendMatchInvitationPm::offerNext()
{
    if (_matchInvitations->isEmpty())
        return;
    // The invitations stay in the list, and this method calls itself again later until
    // enableNotifications() has been called.
    if (!_notificationEnabled) {
        TimeoutHelper::invokeLater({this, &FriendMatchInvitationPm::offerNext}, kOfferAgainAfter);
        return;
    }
    // The highest id counts as the newest: of 11, 15 and 12, number 15 is offered first. The list
    // can't be empty here, which max_element needs, as its result is dereferenced.
    auto newest =
        *std::ranges::max_element(_matchInvitations->items(), {}, [](auto& one) { return one->matchInvitationId; });
    _matchInvitations->remove(newest);
    // The player couldn't enter a room that doesn't exist, so the invitation is rejected without a
    // question.
    if (!LobbyPm::instance->isRoomExists(newest->roomId))
        return MatchInvitationPm::instance->rejectMatchInvitation(newest->matchInvitationId);
    _lastInvitation = make<GameNotificationMessage_FriendMatchInvitation>(newest);
    _lastInvitation->getActionSignal()->addOnce({this, &FriendMatchInvitationPm::onAnswered});
    GameNotificationMessageService::instance->addGameNotificationMessage(_lastInvitation);
}

void FriendMatchInvitationPm::onAnswered(Ref<GameNotificationMessage_FriendMatchInvitation> notification)
{
    // After an acceptance, the next invitation isn't offered right away, as the popup is open. The
    // others wait for the next call of offerNext(), for example when the room is destroyed. After
    // a rejection, the next one follows at once.
    if (notification->isInvitationAccepted())
        return MatchInvitationPm::instance->openFriendMatchInvitationPopup(notification->invitation(), false, false);
    MatchInvitationPm::instance->rejectMatchInvitation(notification->invitation()->matchInvitationId);
    offerNext();
}

void FriendMatchInvitationPm::rejectLastInvitation()
{
    // Cleared before the rejection, because reject() may lead through onAnswered() to offerNext(),
    // which stores a new notification in this field. Clearing it afterwards would lose that one.
    if (auto last = std::exchange(_lastInvitation, nullptr))
        last->reject();
}

void FriendMatchInvitationPm::onRejected(double matchInvitationId)
{
    // Also remembers ids that were never fetched here, so a poll that still lists a rejected
    // invitation doesn't bring it back.
    if (!_knownIds->contains(matchInvitationId))
        _knownIds->push(matchInvitationId);
    _matchInvitations->remove(
        firstIn(_matchInvitations, [&](auto& waiting) { return waiting.matchInvitationId == matchInvitationId; }));
}

Ref<FriendMatchInvitationInfo> FriendMatchInvitationPm::findAndRemoveNotification(
    Ref<FriendMatchInvitationInfo> invitation)
{
    // Taking it off the list keeps offerNext() from showing it as well. The caller gets null if no
    // waiting invitation matches.
    auto found = firstIn(_matchInvitations, [&](auto& waiting) { return waiting.isSameAs(invitation); });
    _matchInvitations->remove(found);
    return found;
}

void FriendMatchInvitationPm::markInvitationAsWatched(double matchInvitationId)
{
    // After the delay, the id counts as new again, so a later poll that still lists the invitation
    // can fetch it. An unknown id needs no such step.
    if (_knownIds->contains(matchInvitationId))
        TimeoutHelper::invokeLater({this, &FriendMatchInvitationPm::forget}, kForgetWatchedAfter, {matchInvitationId});
}

// ---- MatchTrackingPm ----

static constexpr const char* kRequester = "MatchTrackingPm";
static constexpr int kFrequentTracking = 60000;

void MatchTrackingPm::init()
{
    instance = this;
    _matchDataResponseArrived = make<Signal<Ref<MatchData>>>();
    GameSignals::instance->destroyRoom->add({this, &MatchTrackingPm::onDestroyRoom});
}

void MatchTrackingPm::destroy()
{
    instance = nullptr;
    _matchDataResponseArrived->removeAll();
    displayedFinishedMatches.clear();
}

void MatchTrackingPm::onDestroyRoom()
{
    // The id is cleared first, because check() leaves out the running match, and this is now the
    // match whose result is awaited.
    if (isMatchCurrentlyRunning()) {
        clearRunningMatchId();
        trackActiveMatches();
    }
    FriendMatchInvitationPm::instance->enableNotifications();
}

void MatchTrackingPm::onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message)
{
    auto sent = message->response()->appLoginMatchData;
    auto matches = sent ? sent->activeMatches : nullptr;
    if (!matches || matches->isEmpty())
        return;
    // The matches from the login are examined once the lobby is visible, where notifications can
    // appear. The short timer lets the other listeners of the signal run first.
    GameSignals::instance->lobbyBecameVisible->addOnce(
        {this, [this, matches] { TimeoutHelper::invokeLater({this, &MatchTrackingPm::check}, 1, {matches}); }});
}

Ref<BaseOrvixRPCObject> MatchTrackingPm::createDataPollingRequest() { return make<GetActiveMatchesRequest>(); }

void MatchTrackingPm::trackActiveMatches()
{
    // Opens a new fast window, even if an earlier one is over or still running, so polling starts
    // at the 3-second pace.
    _frequentTrackingStartTime = CoreUtils::getTimer2();
    pollOn();
}

void MatchTrackingPm::pollOn() { switchSchedule(scheduleFor(_frequentTrackingStartTime, kFrequentTracking)); }

void MatchTrackingPm::switchSchedule(Ref<Schedule> target)
{
    // A null target means no polling at all. It removes the current schedule without adding
    // another.
    if (target == _schedulerId)
        return;
    DataPollingService::instance->removeDataPollingScheduler(std::exchange(_schedulerId, target), this);
    if (target)
        DataPollingService::instance->scheduleDataPolling(target, this);
}

void MatchTrackingPm::onGetActiveMatchesResponse(Ref<GetActiveMatchesResponse> response)
{
    // An empty answer keeps the polling going, and pollOn() slows it down when the window is over.
    // If _schedulerId is null, polling was stopped while this answer was under way, and a late
    // answer must not start it again.
    if (response->activeMatches && !response->activeMatches->isEmpty())
        check(response->activeMatches);
    else if (_schedulerId)
        pollOn();
}

void MatchTrackingPm::check(Ref<List<Ref<MatchData>>> matches)
{
    // The match that is being played gets no notification and doesn't keep the polling alive.
    auto others = allIn(matches, [&](const MatchData& match) { return match.matchId != _currentRunningMatchId; });
    // Only a match that the player has completed and the opponent hasn't is worth waiting for. If
    // match 1 is finished and match 2 waits for the opponent, polling goes on and match 1 is
    // announced below. If just match 1 is listed, polling stops.
    if (firstIn(others, [](const MatchData& match) { return !match.finished() && match.isMatchCompletedByUser(); }))
        pollOn();
    else
        switchSchedule(nullptr);

    auto finished = allIn(others, [](const MatchData& match) { return match.finished(); });
    // The opponent may ask for a rematch.
    if (!finished->isEmpty())
        FriendMatchInvitationPm::instance->increaseMatchInvitationFrequency();
    // Several answers can list the same finished match. insert() reports true only for a new id,
    // so each match is announced once.
    for (auto match : finished)
        if (displayedFinishedMatches.insert(match->matchId).second)
            GameNotificationMessageService::instance->addGameNotificationMessage(
                make<GameNotificationMessage_MatchEnded>(match));
}

void MatchTrackingPm::acknowledgeMatch(double matchId)
{
    // A poll that is under way still lists it.
    displayedFinishedMatches.insert(matchId);
    dispatcher(make<MatchAcknowledgementRequest>(matchId));
}

// The name travels with the request and comes back with the answer or the failure, so this model
// reacts only to its own requests.
void MatchTrackingPm::requestMatchData(double matchId) { dispatcher(make<MatchDataRequest>(matchId, kRequester)); }

void MatchTrackingPm::onMatchDataResponse(Ref<MatchDataResponse> response)
{
    if (response->requester == kRequester)
        _matchDataResponseArrived->dispatch(response->matchData);
}

void MatchTrackingPm::onRequestFailed(Ref<MatchRequestFailedMessage> message)
{
    // Listeners get null when the request has failed, so they don't wait for data that won't come.
    // They have to be able to handle it.
    if (auto request = as<MatchDataRequest>(message->request); request && request->requester == kRequester)
        _matchDataResponseArrived->dispatch(nullptr);
}

// ---- MatchDefinitionPm ----

void MatchDefinitionPm::onApplicationLoginResponse(Ref<ApplicationLoginResponseMessage> message)
{
    auto sent = message->response()->appLoginMatchData;
    // Without match data, the former list is dropped and not kept for the new login.
    _matchDefinitions = sent ? sent->matchDefinitions : nullptr;
}

Ref<MatchDefinition> MatchDefinitionPm::getMatchDefinition(double matchDefinitionId)
{
    return firstIn(_matchDefinitions, [&](const MatchDefinition& one) { return one.id == matchDefinitionId; });
}
