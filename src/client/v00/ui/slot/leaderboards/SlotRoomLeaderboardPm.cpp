/*
 * Holds the latest standings of the room's leaderboard and tells listeners when they change.
 * Standings come either from polling or with the answers to spins and double-up games, and both
 * routes end in take(), which stores the data, dispatches the signal and updates the prize pool. A
 * leaderboard counts as active as long as _leaderboardData isn't null, so storing data and being
 * active are the same state.
 */
#include "v00/ui/slot/leaderboards/SlotRoomLeaderboardPm.h"

#include "com/kelvark/CoreUtils.h"
#include "data/leaderboards/SlotLeaderboardMessages.h"
#include "data/lobby/RoomLoginResponse.h"
#include "data/slot/SpinResponse.h"
#include "platform/log/Log.h"
#include "pm/SlotLeaderboardsPm.h"
#include "services/leaderboards/SlotLeaderboardCommand.h"
#include "services/slot/messages/LeaderboardClosedRPCError.h"
#include "ui/polling/DataPollingService.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/betleaderboard/SlotRoomBetLeaderboardPm.h"
#include "v00/ui/slot/features/doubleup/DoubleUpSpin.h"
#include "v00/ui/slot/tournaments/ContestPolling.h"
#include "v00/ui/slot/tournaments/SlotRoomTournamentPm.h"

static constinit Log leaderboardLog(SlotRoomLeaderboardPm::record);

void SlotRoomLeaderboardPm::destroy()
{
    leaderboardLog.info("#$# Destroying");
    instance = nullptr;
    if (isLeaderboardActive())
        stopPolling(this, leaderboardLog, "Leaderboard");
}

void SlotRoomLeaderboardPm::setActiveLeaderboard(Ref<SlotLeaderboardData> leaderboard)
{
    leaderboardLog.info("Setting Active Leaderboard to {0} and polling data on this instance", leaderboard);
    _leaderboardData = leaderboard;
    // Null makes the leaderboard inactive but doesn't stop the polling here; the next
    // createDataPollingRequest() does that.
    if (leaderboard)
        startPolling(this);
}

void SlotRoomLeaderboardPm::visuallyUpdateAppUserData()
{
    if (isLeaderboardActive())
        visuallyUpdateAppUserDataSignal->dispatchInTurns();
}

Ref<BaseOrvixRPCObject> SlotRoomLeaderboardPm::createDataPollingRequest()
{
    if (!isLeaderboardActive() || !SlotRoomManager::isActive()) {
        stopPolling(this, leaderboardLog, "Leaderboard");
        return nullptr;
    }
    // Skips just this request. Unlike the branch above, it leaves the polling running.
    if (!isPollDue(_lastSpinResponseTime, leaderboardLog, "Leaderboard", _leaderboardData->id))
        return nullptr;
    return make<SlotLeaderboardDataRequest>(
        SlotRoomManager::instance->roomId(), SlotLeaderboardDataRequest::SLOT_LEADER_BOARD);
}

void SlotRoomLeaderboardPm::onSpinResponse(Ref<SpinResponse> response) { takeFromPlay(response->slotLeaderboardData); }

void SlotRoomLeaderboardPm::onDoubleUpSpinResponse(Ref<DoubleUpSpinResponse> response)
{
    DataPollingService::instance->onSpinAnswered();
    takeFromPlay(response->slotLeaderboardData);
}

void SlotRoomLeaderboardPm::onLeaderboardClosedRPCError(Ref<LeaderboardClosedRPCError> error)
{
    if (error->source == LeaderboardClosedRPCError::SOURCE_SPIN)
        leaderboardCompletedByUser->dispatch();
}

void SlotRoomLeaderboardPm::onLeaderboardDataResponse(Ref<SlotLeaderboardDataResponse> response)
{
    if (response == SlotLeaderboardCommand::LeaderboardsSummaryRequest_RpcError())
        return logFailedRequest(leaderboardLog, "Leaderboard");
    leaderboardLog.debug("LeaderboardDataResponse Arrived (the user is not spinning too fast)");
    // take() overwrites the standings without comparing their age, so an outdated answer must be
    // dropped before it.
    if (!DataPollingService::isAnswerOutdated())
        take(response->leaderboardData);
}

void SlotRoomLeaderboardPm::takeFromPlay(Ref<SlotLeaderboardData> data)
{
    // Without the first test, a late answer from play would make a cleared leaderboard active
    // again. The second keeps _lastSpinResponseTime unchanged when an answer carries no standings.
    if (!isLeaderboardActive() || !data)
        return;
    _lastSpinResponseTime = CoreUtils::getTimer2();
    take(data);
}

void SlotRoomLeaderboardPm::take(Ref<SlotLeaderboardData> data)
{
    if (!data)
        return;
    // Store before dispatching: the signal carries no data, and listeners call
    // getLeaderboardData() to fetch it.
    _leaderboardData = data;
    leaderboardLog.debug("Dispatching about update of leaderboardId = {0}", data->id);
    leaderboardDataPollingDataArrived->dispatch();
    slotLeaderboardsPm->updatePrizePool(data);
}
