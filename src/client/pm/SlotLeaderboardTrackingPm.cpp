/*
 * Connects slot leaderboards to the base class that tracks ended competitions. Ended leaderboards
 * come in from the login and from poll answers, and both are handed to the base class. The
 * overrides tell it the id and closing time of an item and which task shows the popups.
 */
#include "pm/SlotLeaderboardTrackingPm.h"

#include "data/app/AppLoginParts.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/leaderboards/SlotLeaderboardMessages.h"
#include "services/betleaderboard/BetLeaderboardTrackingPm.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"
#include "ui/leaderboards/SlotLeaderboardsEndPopupsTask.h"

void SlotLeaderboardTrackingPm::onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message)
{
    if (auto part = message->response()->appLoginSlotLeaderboardData)
        takeFromLogin(part->endedLeaderboards);
}

Ref<BaseOrvixRPCObject> SlotLeaderboardTrackingPm::createDataPollingRequest()
{
    return make<EndedLeaderboardsDataRequest>();
}

void SlotLeaderboardTrackingPm::onEndedLeaderboardsDataResponse(Ref<EndedLeaderboardsDataResponse> response)
{
    checkEndedLeaderboards(response->leaderboards);
}

Ref<SlotLeaderboardData> SlotLeaderboardTrackingPm::removeEarliestEndedLeaderboard()
{
    // The base class keeps its items as plain objects, so the cast restores their type.
    return as<SlotLeaderboardData>(removeEarliest());
}

Ref<BaseOrvixRPCObject> SlotLeaderboardTrackingPm::acknowledgeEndedLeaderboard(double leaderboardId)
{
    // The object that is sent is also the one returned, so the caller holds exactly the request
    // that the server answers.
    auto request = make<EndedLeaderboardAcknowledgeRequest>(leaderboardId);
    dispatchMessage(request);
    return request;
}

double SlotLeaderboardTrackingPm::idOf(Ref<Object> item) const { return as<SlotLeaderboardData>(item)->id; }

double SlotLeaderboardTrackingPm::closedTimeOf(Ref<Object> item) const
{
    return as<SlotLeaderboardData>(item)->closedTime;
}

Ref<ITask> SlotLeaderboardTrackingPm::createPopupsTask() const { return make<SlotLeaderboardsEndPopupsTask>(); }
