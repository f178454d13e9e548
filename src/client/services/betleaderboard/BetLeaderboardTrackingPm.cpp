/*
 * Collects ended bet leaderboards from two sources, the login response and the regular poll, and
 * passes both through withStandings before check. A first login or a change of user empties the
 * list and, if the response has a bet leaderboard part, restarts the polling after 30 seconds.
 * Acknowledging a result sends a request of its own, whose answer can bring challenge updates that
 * are run as a task.
 */
#include "services/betleaderboard/BetLeaderboardTrackingPm.h"

#include "common/utils/ListSearch.h"
#include "common/utils/TimeoutHelper.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/betleaderboard/BetLeaderboardMessages.h"
#include "platform/log/Log.h"
#include "pm/SlotLeaderboardTrackingPm.h"
#include "rpc/OrvixRPC.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "ui/leaderboards/BetLeaderboardsEndPopupsTask.h"
#include "ui/polling/DataPollingService.h"

static constinit Log logger(BetLeaderboardTrackingPm::record);

// Leaves out entries without a leaderboard, because idOf reads the id through that pointer without
// a test for null.
static auto withStandings(const Ref<List<Ref<BetLeaderboardLogin>>>& ended)
{
    return allIn(ended, [](auto& item) { return bool(item.leaderboard); });
}

void BetLeaderboardTrackingPm::onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message)
{
    if (!message->firstLogin() && !message->userIdChanged())
        return;
    // Comes before the test for the part, so that the former player's entries go even if the new
    // response has none.
    forgetAll();
    auto part = message->response()->appLoginBetLeaderboard;
    if (!part)
        return;
    check(withStandings(part->endedLeaderboards));
    TimeoutHelper::invokeLater({this, &BetLeaderboardTrackingPm::restartTracking}, 30'000);
}

void BetLeaderboardTrackingPm::restartTracking()
{
    logger.debug("Removing BetLeaderboard Track Scheduling");
    // Another login can get here again, so the earlier scheduling of this object is removed first.
    DataPollingService::instance->removeDataPollingScheduler(DataPollingSchedulerId::Scheduler_60_Seconds, this);
    startTracking();
}

Ref<BaseOrvixRPCObject> BetLeaderboardTrackingPm::createDataPollingRequest()
{
    return make<EndedBetLeaderboardsRequest>();
}

void BetLeaderboardTrackingPm::onEndedLeaderboardsDataResponse(Ref<EndedBetLeaderboardsResponse> response)
{
    check(withStandings(response->endedBetLeaderboards));
}

Ref<BetLeaderboardLogin> BetLeaderboardTrackingPm::removeEarliestEndedLeaderboard()
{
    return as<BetLeaderboardLogin>(removeEarliest());
}

Ref<BaseOrvixRPCObject> BetLeaderboardTrackingPm::ackLeaderboard(double leaderboardId)
{
    auto request = make<BetLeaderboardAckRequest>(leaderboardId);
    make<OrvixRPC>(
        "betLeaderboardFacade", "ackLeaderboard", request, AnyFunction(this, &BetLeaderboardTrackingPm::onAckResponse))
        ->call();
    return request;
}

void BetLeaderboardTrackingPm::onAckResponse(Ref<BetLeaderboardAckResponse> response, Ref<BetLeaderboardAckRequest>)
{
    auto updates = SharedMap::invoke(
        "Challenge.createUpdateTasksFromChallengeDataList", arrayOf(response->getAppendixValue("challengeDataList")));
    // If the script returns something other than a task, nothing is run.
    if (auto task = updates.as<ITask>())
        task->execute();
}

double BetLeaderboardTrackingPm::idOf(Ref<Object> item) const
{
    return as<BetLeaderboardLogin>(item)->leaderboard->leaderboardId;
}

Ref<ITask> BetLeaderboardTrackingPm::createPopupsTask() const { return make<BetLeaderboardsEndPopupsTask>(); }
