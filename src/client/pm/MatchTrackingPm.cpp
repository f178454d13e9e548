/*
 * Runs a polling loop that turns itself on and off according to the server's answers. Leaving a
 * match's room starts fast polling, and answers that contain matches go through check(), which
 * keeps the loop going or stops it and announces finished matches. _schedulerId holds the schedule
 * in use and is null while polling is off. Requests for the data of a single match bypass this
 * loop and end in one signal.
 */
#include "pm/MatchTrackingPm.h"

#include "GameSignals.h"
#include "com/kelvark/CoreUtils.h"
#include "common/utils/ListSearch.h"
#include "common/utils/TimeoutHelper.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/matches/MatchData.h"
#include "data/matches/MatchRequests.h"
#include "pm/FriendMatchInvitationPm.h"
#include "pm/MatchPolling.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"
#include "services/matches/MatchCommand.h"
#include "ui/matches/MatchInvitationPopup.h"
#include "ui/notification/GameNotificationMessage.h"
#include "ui/notification/GameNotificationMessageService.h"
#include "ui/polling/DataPollingService.h"

using Schedule = DataPollingSchedulerId;

// Sent with each match data request and compared on its reply or failure, so that calls from other
// requesters don't reach the listeners of this class.
static constexpr const char* kRequester = "MatchTrackingPm";
static constexpr int kFrequentTrackingMs = 60000;

void MatchTrackingPm::init()
{
    instance = this;
    _matchDataResponseArrived = make<Signal<Ref<MatchData>>>();
    GameSignals::instance->destroyRoom->add(this, &MatchTrackingPm::onDestroyRoom);
}

void MatchTrackingPm::onDestroyRoom()
{
    if (isMatchCurrentlyRunning()) {
        // The id must be cleared first, because check() leaves the running match out and would
        // neither follow nor announce it.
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
    GameSignals::instance->lobbyBecameVisible->addOnce(
        this, [this, matches] { TimeoutHelper::invokeLater({this, &MatchTrackingPm::check}, 1, {matches}); });
}

Ref<BaseOrvixRPCObject> MatchTrackingPm::createDataPollingRequest() { return make<GetActiveMatchesRequest>(); }

void MatchTrackingPm::trackActiveMatches()
{
    _frequentTrackingStartTime = CoreUtils::getTimer2();
    continuePolling();
}

void MatchTrackingPm::continuePolling()
{
    switchSchedule(scheduleForMatches(_frequentTrackingStartTime, kFrequentTrackingMs));
}

void MatchTrackingPm::switchSchedule(Ref<Schedule> target)
{
    // Answers lead here repeatedly, so an unchanged schedule stays registered instead of being
    // removed and added again.
    if (target == _schedulerId)
        return;
    DataPollingService::instance->removeDataPollingScheduler(std::exchange(_schedulerId, target), this);
    if (target)
        DataPollingService::instance->scheduleDataPolling(target, this);
}

// An empty list keeps a running poll going, and its rate can then drop to once a minute. It
// doesn't restart a poll that check() has stopped.
void MatchTrackingPm::onGetActiveMatchesResponse(Ref<GetActiveMatchesResponse> response)
{
    if (response->activeMatches && !response->activeMatches->isEmpty())
        check(response->activeMatches);
    else if (_schedulerId)
        continuePolling();
}

// Example: if match 7 is running and the list has 7, 8 (finished) and 9 (unfinished, but completed
// by the player), then 7 is left out, 9 keeps the polling going and 8 is announced.
void MatchTrackingPm::check(Ref<List<Ref<MatchData>>> matches)
{
    auto others = allIn(matches, [&](const MatchData& match) { return match.matchId != _currentRunningMatchId; });
    if (firstIn(others, [](const MatchData& match) { return !match.finished() && match.isMatchCompletedByUser(); }))
        continuePolling();
    else
        switchSchedule(nullptr);

    auto finished = allIn(others, [](const MatchData& match) { return match.finished(); });
    // The opponent could now ask for another match.
    if (!finished->isEmpty())
        FriendMatchInvitationPm::instance->increaseMatchInvitationFrequency();
    for (auto match : finished)
        if (displayedFinishedMatches.insert(match->matchId).second)
            GameNotificationMessageService::instance->addGameNotificationMessage(
                make<GameNotificationMessage_MatchEnded>(match));
}

void MatchTrackingPm::acknowledgeMatch(double matchId)
{
    // A response that is still on its way can contain this match again.
    displayedFinishedMatches.insert(matchId);
    dispatcher(make<MatchAcknowledgementRequest>(matchId));
}

void MatchTrackingPm::requestMatchData(double matchId) { dispatcher(make<MatchDataRequest>(matchId, kRequester)); }

void MatchTrackingPm::onMatchDataResponse(Ref<MatchDataResponse> response)
{
    if (response->requester == kRequester)
        _matchDataResponseArrived->dispatch(response->matchData);
}

void MatchTrackingPm::onRequestFailed(Ref<MatchRequestFailedMessage> message)
{
    // The cast gives null for other kinds of request, so their failure is ignored here and the
    // schedule stays as it is.
    if (auto request = as<MatchDataRequest>(message->request); request && request->requester == kRequester)
        _matchDataResponseArrived->dispatch(nullptr);
}
