/*
 * Holds the state of the current match and spreads its changes. Data from the room login, from
 * startMatch(), from spins and from polls passes through setMatchData(), which stores it and
 * dispatches matchUpdate. Polling runs beside the spins and pauses while a spin has brought fresh
 * data. completeMatch() ends the match and remembers its id, so that late spin results cannot
 * revive it.
 */
#include "v00/ui/slot/matches/SlotRoomMatchPm.h"

#include "GameSignals.h"
#include "MatchSignals.h"
#include "com/kelvark/CoreUtils.h"
#include "data/lobby/RoomLoginResponse.h"
#include "data/lobby/RoomState.h"
#include "data/matches/MatchData.h"
#include "data/matches/MatchRequests.h"
#include "platform/log/Log.h"
#include "ui/polling/DataPollingService.h"
#include "v00/ui/slot/SlotRoomSignals.h"

static constinit Log logger(SlotRoomMatchPm::record);

// Sent with each poll and compared in onMatchDataResponse(), so that answers to requests from
// other code are ignored.
static constexpr const char* kRequester = "SlotRoomMatchPm";
// If the last spin has brought data within this time, no poll is needed.
static constexpr int kFreshMs = 3000;

void SlotRoomMatchPm::init()
{
    instance = this;
    // The login may restore a match that is already running. Its polling starts here, whereas a
    // match that begins later is polled from startMatch().
    _signals->slotRoomAddedToStage()->addOnce(this, &SlotRoomMatchPm::startPolling);
    GameSignals::instance->roomLoginResponse->addOnce(this, &SlotRoomMatchPm::onRoomLoginResponse);
}

void SlotRoomMatchPm::destroy()
{
    logger.info("#$# Destroying");
    stopPolling();
    instance = nullptr;
}

Ref<Signal<Ref<Object>>> SlotRoomMatchPm::matchUpdate() const { return MatchSignals::instance->matchUpdate; }

Ref<Signal<Ref<Object>>> SlotRoomMatchPm::matchCompleted() const { return MatchSignals::instance->matchCompleted; }

void SlotRoomMatchPm::setMatchData(Ref<MatchData> matchData)
{
    _matchData = matchData;
    // Null clears the match silently: listeners get no update, and matchCompleted is not
    // dispatched either.
    if (matchData)
        matchUpdate()->dispatch(matchData);
}

bool SlotRoomMatchPm::isUserCompletedMatch() const
{
    return _matchData && _matchData->getAppUser()->spinRemaining <= 0;
}

void SlotRoomMatchPm::onRoomLoginResponse(Ref<RoomLoginResponse> response)
{
    if (auto login = as<SlotRoomLoginResponse>(response); login && login->roomState && login->roomState->roomStateMatch)
        setMatchData(login->roomState->roomStateMatch->matchData);
}

void SlotRoomMatchPm::startMatch(Ref<MatchData> matchData)
{
    setMatchData(matchData);
    startPolling();
}

void SlotRoomMatchPm::handleSpinResult(Ref<RoomState> roomState)
{
    auto part = roomState->roomStateMatch;
    // Before the first completion _completedMatchId is NaN, which equals no id, so nothing is
    // rejected. After match 7 is completed, a late result for match 7 is dropped, while one for
    // match 8 is accepted.
    if (!part || (part->matchData && part->matchData->matchId == _completedMatchId))
        return;
    _lastSpinResponseTime = CoreUtils::getTimer2();
    setMatchData(part->matchData);
}

void SlotRoomMatchPm::completeMatch()
{
    // There must be a current match. It is cleared before the dispatch, so listeners already see
    // isMatchActive() return false and get the final data as the argument.
    auto completed = std::exchange(_matchData, nullptr);
    _completedMatchId = completed->matchId;
    stopPolling();
    matchCompleted()->dispatch(completed);
}

void SlotRoomMatchPm::visuallyUpdateMatchScore()
{
    if (isMatchActive())
        matchScoreVisuallyUpdating->dispatchInTurns();
}

void SlotRoomMatchPm::startPolling()
{
    if (_matchData && !_matchData->finished())
        _polling->scheduleDataPolling(DataPollingSchedulerId::Scheduler_3_Seconds, this);
}

void SlotRoomMatchPm::stopPolling()
{
    if (_polling)
        _polling->removeDataPollingScheduler(DataPollingSchedulerId::Scheduler_3_Seconds, this);
}

Ref<BaseOrvixRPCObject> SlotRoomMatchPm::createDataPollingRequest()
{
    // The match may have been cleared by an answer or a spin without data, which does not stop the
    // polling. This does so at the next poll.
    if (!_matchData) {
        stopPolling();
        return nullptr;
    }
    // At exactly 3000 ms since the last spin the poll is still skipped, and at 3001 ms it is sent.
    // Null means that there is nothing to request this time.
    if (int passed = toInt32(double(CoreUtils::getTimer2()) - _lastSpinResponseTime); passed <= kFreshMs) {
        logger.debug("Skipping creation of Data Polling Request for Match {0} - Time Passed Since Last Spin Response "
                     "is only {1}",
            _matchData->matchId, passed);
        return nullptr;
    }
    logger.debug("Creating Data Polling Request for Match {0}", _matchData->matchId);
    return make<MatchDataRequest>(_matchData->matchId, kRequester);
}

void SlotRoomMatchPm::onMatchDataResponse(Ref<MatchDataResponse> response)
{
    // The response may arrive after the match, or in the next room.
    if (response->requester != kRequester || !_matchData || DataPollingService::isAnswerOutdated())
        return;
    // An answer without data is matched by its own id. If it belongs to the current match, it
    // clears that match.
    if ((response->matchData ? response->matchData->matchId : response->matchId) == _matchData->matchId)
        setMatchData(response->matchData);
}
