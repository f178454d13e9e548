#include "pm/EndedCompetitionTracker.h"

#include "common/utils/CollectionUtils.h"
#include "common/utils/HashSet2.h"
#include "common/utils/ListSearch.h"
#include "common/utils/TimeoutHelper.h"
#include "data/app/AppLoginParts.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/betleaderboard/BetLeaderboardMessages.h"
#include "data/leaderboards/SlotLeaderboardMessages.h"
#include "data/starjackpot/RaraJackpotData.h"
#include "data/tournaments/TournamentMessages.h"
#include "platform/log/Log.h"
#include "pm/RaraJackpotTrackingPm.h"
#include "pm/SlotLeaderboardTrackingPm.h"
#include "pm/TournamentTrackingPm.h"
#include "rpc/OrvixRPC.h"
#include "services/betleaderboard/BetLeaderboardTrackingPm.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "ui/GameTimer.h"
#include "ui/leaderboards/BetLeaderboardsEndPopupsTask.h"
#include "ui/leaderboards/SlotLeaderboardsEndPopupsTask.h"
#include "ui/polling/DataPollingService.h"
#include "ui/raraJackpot/RaraJackpotsEndedPopupsTask.h"
#include "ui/tournaments/TournamentEndedPopupsTask.h"

static constinit Log logger(EndedCompetitionTracker::record);

EndedCompetitionTracker::EndedCompetitionTracker(Text noun, Text checksFor)
    : _knownIds(make<HashSet2>()), _noun(noun), _checksFor(checksFor)
{
}

Ref<Signal<>> EndedCompetitionTracker::tick() const { return GameTimer::instance()->application(); }

void EndedCompetitionTracker::takeFromLogin(Ref<ListBase> ended)
{
    check(ended);
    TimeoutHelper::invokeLater({this, &EndedCompetitionTracker::scheduleTrackPolling}, 60'000);
}

void EndedCompetitionTracker::scheduleTrackPolling()
{
    logger.debug("Registering Polling Service to check for Ended {0} every minute", _checksFor);
    startTracking();
}

void EndedCompetitionTracker::startTracking()
{
    DataPollingService::instance->scheduleDataPolling(DataPollingSchedulerId::Scheduler_60_Seconds, this);
    tick()->add({this, &EndedCompetitionTracker::onTimerTick});
}

void EndedCompetitionTracker::check(Ref<ListBase> ended)
{
    if (!ended || ended->size() == 0)
        return;
    logger.debug("Processing {0} Ended {1}(s) - {2}", ended->size(), _noun, CollectionUtils::join(ended));
    for (auto item : listOf<Object>(ended)) {
        double id = idOf(item);
        if (_knownIds->contains(id)) {
            logger.debug("{0} {1} - Skipping, already processed this {2} before", _noun, id, _noun.toLower());
            continue;
        }
        logger.debug("{0} {1} - Adding to pending notification popups", _noun, id);
        _knownIds->add(id);
        _pending->push(item);
    }
}

void EndedCompetitionTracker::onTimerTick()
{
    if (!hasNotificationsToShow())
        return;
    if (auto task = createPopupsTask(); task->wantsToStart())
        task->execute();
}

Ref<Object> EndedCompetitionTracker::removeEarliest(double ignoredId)
{
    Ref<Object> earliest;
    for (auto item : _pending)
        if (idOf(item) != ignoredId && (!earliest || closedTimeOf(item) < closedTimeOf(earliest)))
            earliest = item;
    _pending->remove(earliest);
    return earliest;
}

void EndedCompetitionTracker::removeById(double id)
{
    std::erase_if(_pending->items(), [&](auto& item) { return idOf(item) == id; });
}

void EndedCompetitionTracker::markShown(double id)
{
    _knownIds->add(id);
    removeById(id);
}

void EndedCompetitionTracker::forgetAll()
{
    _knownIds->clear();
    _pending->clear();
}

// ---- Tournaments ----

void TournamentTrackingPm::destroyByContext()
{
    instance = nullptr;
    forgetAll();
}

void TournamentTrackingPm::onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message)
{
    if (auto part = message->response()->appLoginTournamentData)
        takeFromLogin(part->endedTournaments);
}

Ref<BaseOrvixRPCObject> TournamentTrackingPm::createDataPollingRequest() { return make<EndedTournamentsDataRequest>(); }

void TournamentTrackingPm::onEndedTournamentsDataResponse(Ref<EndedTournamentsDataResponse> response)
{
    checkEndedTournaments(response->tournaments);
}

Ref<TournamentData> TournamentTrackingPm::removeEarliestEndedTournament()
{
    return as<TournamentData>(removeEarliest());
}

Ref<BaseOrvixRPCObject> TournamentTrackingPm::acknowledgeEndedTournament(double tournamentId)
{
    auto request = make<EndedTournamentAcknowledgeRequest>(tournamentId);
    dispatchMessage(request);
    return request;
}

double TournamentTrackingPm::idOf(Ref<Object> item) const { return as<TournamentData>(item)->id; }
double TournamentTrackingPm::closedTimeOf(Ref<Object> item) const { return as<TournamentData>(item)->closedTime; }
Ref<ITask> TournamentTrackingPm::createPopupsTask() const { return make<TournamentEndedPopupsTask>(); }
Ref<Signal<>> TournamentTrackingPm::tick() const { return GameTimer::instance()->lobby(); }

// ---- Slot leaderboards ----

void SlotLeaderboardTrackingPm::destroyByContext()
{
    instance = nullptr;
    forgetAll();
}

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
    return as<SlotLeaderboardData>(removeEarliest());
}

Ref<BaseOrvixRPCObject> SlotLeaderboardTrackingPm::acknowledgeEndedLeaderboard(double leaderboardId)
{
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

// ---- Rara jackpots ----

void RaraJackpotTrackingPm::destroyByContext()
{
    instance = nullptr;
    forgetAll();
}

void RaraJackpotTrackingPm::onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message)
{
    if (auto part = message->response()->appLoginRaraJackpotData)
        takeFromLogin(part->endedJackpots);
}

Ref<BaseOrvixRPCObject> RaraJackpotTrackingPm::createDataPollingRequest()
{
    return make<EndedRaraJackpotsDataRequest>();
}

void RaraJackpotTrackingPm::onEndedRaraJackpotsDataResponse(Ref<EndedRaraJackpotsDataResponse> response)
{
    checkEndedJackpots(response->jackpots);
}

Ref<RaraJackpotData> RaraJackpotTrackingPm::removeEarliestEndedRaraJackpot()
{
    return as<RaraJackpotData>(removeEarliest(_ignoreEndedJackpotId));
}

void RaraJackpotTrackingPm::acknowledgeEndedJackpot(double jackpotId)
{
    // A poll that was asked for before may still bring it.
    markShown(jackpotId);
    dispatchMessage(make<EndedRaraJackpotAcknowledgeRequest>(jackpotId));
}

double RaraJackpotTrackingPm::idOf(Ref<Object> item) const { return as<RaraJackpotData>(item)->id; }
double RaraJackpotTrackingPm::closedTimeOf(Ref<Object> item) const { return as<RaraJackpotData>(item)->closeTime; }
Ref<ITask> RaraJackpotTrackingPm::createPopupsTask() const { return make<RaraJackpotsEndedPopupsTask>(); }

// ---- Bet leaderboards ----

static auto withStandings(const Ref<List<Ref<BetLeaderboardLogin>>>& ended)
{
    return allIn(ended, [](auto& item) { return bool(item.leaderboard); });
}

void BetLeaderboardTrackingPm::destroyByContext()
{
    instance = nullptr;
    forgetAll();
}

void BetLeaderboardTrackingPm::onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message)
{
    if (!message->firstLogin() && !message->userIdChanged())
        return;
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
    if (auto task = updates.as<ITask>())
        task->execute();
}

double BetLeaderboardTrackingPm::idOf(Ref<Object> item) const
{
    return as<BetLeaderboardLogin>(item)->leaderboard->leaderboardId;
}

Ref<ITask> BetLeaderboardTrackingPm::createPopupsTask() const { return make<BetLeaderboardsEndPopupsTask>(); }
