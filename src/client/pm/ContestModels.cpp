// The application's models of tournaments, leaderboards and ace tournaments.
#include "GameClock.h"
#include "GameSignals.h"
#include "common/persistent/HostCookie.h"
#include "common/persistent/HostCookieManager.h"
#include "common/tasks/MethodTask.h"
#include "common/utils/ListSearch.h"
#include "common/utils/TimeoutHelper.h"
#include "data/app/AppLoginParts.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/betleaderboard/BetLeaderboardMessages.h"
#include "data/leaderboards/SlotLeaderboardMessages.h"
#include "data/tournaments/TournamentMessages.h"
#include "platform/log/Log.h"
#include "pm/AceTournamentPm.h"
#include "pm/LobbyPm.h"
#include "pm/SlotLeaderboardsHistoryPm.h"
#include "pm/SlotLeaderboardsPm.h"
#include "pm/TournamentLeaderBoardPm.h"
#include "pm/TournamentPm.h"
#include "pm/TournamentsButtonPm.h"
#include "pm/TournamentsHistoryPm.h"
#include "rpc/OrvixRPC.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "services/betleaderboard/BetLeaderboardPm.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"
#include "services/tournaments/TournamentCommand.h"
#include "ui/application/ApplicationGameView.h"
#include "ui/lobby/BackToLobbyHelper.h"
#include "ui/polling/DataPollingService.h"
#include "ui/rooms/SharedSlotRoomVars.h"
#include "ui/tournaments/JoinTournamentPopup.h"

static constinit Log logger(TournamentPm::record);

static bool isInLobby() { return ApplicationGameView::currentView() == ApplicationGameView::Lobby; }

// ---- The offers of tournaments ----

void TournamentPm::destroyByContext()
{
    instance = nullptr;
    _joinTournamentResponse->removeAll();
    _joinRequested->removeAll();
    _userJoinedTournament->removeAll();
    _userCompletedTournament->removeAll();
    _tournamentsDefinitions = nullptr;
    _knownTournaments->clear();
}

void TournamentPm::onApplicationLoginResponse(Ref<ApplicationLoginResponseMessage> message)
{
    // A repeated login of the same user keeps the definitions and the tournaments joined since.
    if (!message->firstLogin() && !message->userIdChanged())
        return;
    auto part = message->response()->appLoginTournamentData;
    // Without tournament data the list becomes empty instead of staying as it was, so no offers of
    // a previous user remain.
    _tournamentsDefinitions = part ? part->tournamentDefinitions : make<List<Ref<TournamentDefinition>>>();
    _knownTournaments->clear();
    // The map leads from a tournament's id to the id of its definition. Definitions with the
    // tournament id 0 are left out, so that they don't all share one entry.
    for (auto& definition : presentIn(_tournamentsDefinitions))
        if (definition->tournamentId != 0)
            _knownTournaments->set(definition->tournamentId, definition->id);
}

Ref<TournamentDefinition> TournamentPm::getTournamentDefinition(double tournamentDefinitionId)
{
    return firstIn(_tournamentsDefinitions, [&](auto& definition) { return definition.id == tournamentDefinitionId; });
}

Ref<TournamentDefinition> TournamentPm::getTournamentDefinitionByTournamentId(double tournamentId)
{
    // For example, if tournament 812 was joined through definition 5, the map gives 5 for 812, and
    // the definition is then looked up by that id. An unknown tournament gives null.
    if (!_knownTournaments->has(tournamentId))
        return nullptr;
    return getTournamentDefinition(_knownTournaments->get(tournamentId));
}

void TournamentPm::showTournamentJoinPopup(double tournamentDefinitionId)
{
    // Ids of 0 or less open no popup, even if a definition with such an id exists.
    if (auto definition = getTournamentDefinition(tournamentDefinitionId); definition && tournamentDefinitionId > 0)
        make<JoinTournamentPopup>(definition, definition->roomId)->show();
}

void TournamentPm::joinTournament(double tournamentDefinitionId, double roomId, Text promotionCode)
{
    logger.info("Requesting to join tournament {0} with promotionCode={1}", tournamentDefinitionId, promotionCode);
    // Dispatched before the request leaves, so listeners know of the attempt before any answer to
    // it can arrive.
    _joinRequested->dispatch(tournamentDefinitionId);
    dispatchMessage(make<JoinTournamentRequest>(tournamentDefinitionId, promotionCode, roomId));
}

void TournamentPm::onJoinTournamentResponse(Ref<JoinTournamentResponse> response)
{
    if (response->joinStatus == TournamentJoinStatus::Success) {
        // The map and the definition are updated before the signals, so that a listener that gets
        // the tournament's id can already find the definition by it.
        _knownTournaments->set(response->tournamentId, response->tournamentDefinitionId);
        for (auto& definition : presentIn(_tournamentsDefinitions))
            if (definition->id == response->tournamentDefinitionId)
                definition->updateTournamentData(
                    response->tournamentId, response->expiryTime, response->completedTournament);
        _userJoinedTournament->dispatch(response->tournamentId);
    }
    // Dispatched for refusals too, so whoever waits for the answer must check joinStatus. After a
    // success, the listeners of _userJoinedTournament have run before this.
    _joinTournamentResponse->dispatch(response);
}

void TournamentPm::completeTournament(double tournamentId)
{
    // No expiry time is known here, so NaN is passed in its place. The signal below goes out even
    // if the tournament has no known definition.
    if (auto definition = getTournamentDefinitionByTournamentId(tournamentId))
        definition->updateTournamentData(tournamentId, NaN, true);
    _userCompletedTournament->dispatch(tournamentId);
}

// ---- The hint to them ----

void TournamentsButtonPm::destroyByContext()
{
    instance = nullptr;
    _showHint->removeAll();
}

void TournamentsButtonPm::onApplicationLoginResponse(Ref<ApplicationLoginResponseMessage> message)
{
    auto part = message->response()->appLoginTournamentData;
    if (!part)
        return;
    hintDisplayDelayInSecs = part->hintDisplayDelayInSecs;
    hintMinDisplayIntervalInMins = part->hintMinDisplayIntervalInMins;
    // NaN means that the cookie holds no time, because the hint hasn't been shown yet.
    lastDisplayedTime = HostCookieManager::getAppCookie()->read(TOURNAMENT_HINT_DISPLAYED_TIME, NaN).toNumber();
}

void TournamentsButtonPm::showHintIfDue()
{
    // The interval is in minutes and the clock in milliseconds, so 30 minutes become 1,800,000. If
    // the last time is NaN, the comparison is false, and the hint is due at once.
    bool isTooSoon = GameClock::instance->nowTime() - lastDisplayedTime < hintMinDisplayIntervalInMins * 60'000.;
    if (!isTooSoon)
        _showHint->dispatch();
}

void TournamentsButtonPm::onHintShown()
{
    // The field counts for the current session, and the cookie carries the time over to the next
    // login.
    lastDisplayedTime = GameClock::instance->nowTime();
    HostCookieManager::getAppCookie()->write(TOURNAMENT_HINT_DISPLAYED_TIME, lastDisplayedTime);
}

// ---- The standings of one, for its popup ----

void TournamentLeaderBoardPm::destroyByContext()
{
    instance = nullptr;
    clear();
}

void TournamentLeaderBoardPm::setTournamentId(double tournamentId)
{
    _tournamentId = tournamentId;
    // Replaces a poll that is still pending for an earlier tournament, so that changing the
    // tournament doesn't start a second chain of polls.
    schedulePoll(0);
}

void TournamentLeaderBoardPm::clear()
{
    // Cancels the pending poll and forgets its id in one step. As the listeners are removed as
    // well, the next popup has to add its own again.
    TimeoutHelper::clearTimeoutById(std::exchange(_pendingPoll, 0));
    _tournamentId = -1;
    _tournamentData = nullptr;
    _tournamentDataArrived->removeAll();
}

void TournamentLeaderBoardPm::schedulePoll(int delay)
{
    TimeoutHelper::clearTimeoutById(_pendingPoll);
    _pendingPoll = TimeoutHelper::invokeLater({this, &TournamentLeaderBoardPm::poll}, delay);
}

void TournamentLeaderBoardPm::poll()
{
    // The next poll is scheduled when the answer arrives and not here, so requests don't pile up
    // if the server is slow.
    if (isActive())
        dispatchMessage(make<TournamentDataRequest>(_tournamentId, TournamentDataRequest::POPUP_LEADER_BOARD, false));
}

void TournamentLeaderBoardPm::onTournamentDataResponse(Ref<TournamentDataResponse> response)
{
    // A failed request arrives as this special response. It is exempt from the check of the
    // source, so that polling continues after an error. Answers to requests from other places are
    // ignored, or they would disturb the rhythm of the polls.
    bool failed = response == TournamentCommand::TournamentsSummaryRequest_RpcError();
    if (!isActive() || (!failed && response->source != TournamentDataRequest::POPUP_LEADER_BOARD))
        return;
    // Before the dispatch: a listener may clear the model, or fail.
    schedulePoll(5000);
    // An earlier popup may have asked for another one.
    if (auto data = response->tournamentData; data && data->id == _tournamentId) {
        // The last standings stay in place if the request failed or the answer is about another
        // tournament.
        _tournamentData = data;
        _tournamentDataArrived->dispatch();
    }
}

// ---- Histories ----

void TournamentsHistoryPm::destroyByContext()
{
    instance = nullptr;
    clear();
}

void TournamentsHistoryPm::requestTournamentsHistory()
{
    // Drops the old history right away, so that it can't be taken for the answer while the new one
    // is under way.
    _history = nullptr;
    dispatchMessage(make<TournamentsHistoryRequest>());
}

void TournamentsHistoryPm::onTournamentsHistoryResponse(Ref<TournamentsHistory> history)
{
    _history = history;
    _dataArrived->dispatch();
}

void TournamentsHistoryPm::clear()
{
    _history = nullptr;
    _dataArrived->removeAll();
}

void SlotLeaderboardsHistoryPm::destroyByContext()
{
    instance = nullptr;
    clear();
}

void SlotLeaderboardsHistoryPm::requestLeaderboardsHistory()
{
    // As with the tournaments, the history is null from the request until its answer arrives.
    _history = nullptr;
    dispatchMessage(make<SlotLeaderboardsHistoryRequest>());
}

void SlotLeaderboardsHistoryPm::onTournamentsHistoryResponse(Ref<SlotLeaderboardsHistory> history)
{
    _history = history;
    _dataArrived->dispatch();
}

void SlotLeaderboardsHistoryPm::clear()
{
    _history = nullptr;
    _dataArrived->removeAll();
}

// ---- Slot leaderboards ----

void SlotLeaderboardsPm::init()
{
    instance = this;
    // startPolling() needs DataPollingService::instance, so it waits until the application's
    // models are initialized.
    GameSignals::instance->applicationModelsInitialized->addOnce({this, &SlotLeaderboardsPm::startPolling});
}

void SlotLeaderboardsPm::destroyByContext()
{
    instance = nullptr;
    _leaderboardsListUpdated->removeAll();
    _definitions = nullptr;
}

void SlotLeaderboardsPm::onApplicationLoginResponse(Ref<ApplicationLoginResponseMessage> message)
{
    // A login response without this part leaves the held definitions untouched.
    if (auto part = message->response()->appLoginSlotLeaderboardData)
        _definitions = part->leaderboardDefinitions;
}

void SlotLeaderboardsPm::startPolling()
{
    DataPollingService::instance->scheduleDataPolling(DataPollingSchedulerId::Scheduler_30_Seconds, this);
}

Ref<BaseOrvixRPCObject> SlotLeaderboardsPm::createDataPollingRequest()
{
    // The prize pools are polled for the lobby. Elsewhere there is no request, and null is
    // returned.
    return isInLobby() ? make<UserSlotLeaderboardsRequest>() : nullptr;
}

void SlotLeaderboardsPm::onSlotLeaderboardPrizePoolResponse(Ref<UserSlotLeaderboardsResponse> response)
{
    // The whole list is replaced, so a definition kept from before no longer receives the updates
    // of updatePrizePool().
    _definitions = response->leaderboardDefinitions;
    _leaderboardsListUpdated->dispatch();
}

Ref<SlotLeaderboardDefinition> SlotLeaderboardsPm::getDefinition(double definitionId) const
{
    return firstIn(_definitions, [&](auto& definition) { return definition.id == definitionId; });
}

Ref<List<Ref<SlotLeaderboardDefinition>>> SlotLeaderboardsPm::getDefinitionsWithRoomId(double roomId) const
{
    auto found = make<List<Ref<SlotLeaderboardDefinition>>>();
    // A definition without a list of rooms belongs to no room and is skipped.
    for (auto& definition : presentIn(_definitions))
        if (definition->roomIds)
            for (double id : definition->roomIds)
                if (id == roomId)
                    found->push(definition);
    return found;
}

double SlotLeaderboardsPm::getLeaderboardPrizePool(double roomId) const
{
    auto definitions = getDefinitionsWithRoomId(roomId);
    // -1 means that the room has no leaderboard, which differs from a prize pool of 0. If there
    // are several, the first one in the server's order counts.
    return definitions->isEmpty() ? -1 : definitions->first()->lastKnownPrizePool;
}

void SlotLeaderboardsPm::updatePrizePool(Ref<SlotLeaderboardData> data)
{
    auto definition = getDefinition(data->definitionId);
    // An unchanged prize pool is not announced, so listeners don't redraw for nothing when the
    // same data arrives repeatedly.
    if (!definition || definition->lastKnownPrizePool == data->prizePool)
        return;
    definition->lastKnownPrizePool = data->prizePool;
    _leaderboardsListUpdated->dispatch();
}

// ---- Bet leaderboards ----

void BetLeaderboardPm::destroyByContext()
{
    instance = nullptr;
    _definitions = nullptr;
    _definitionsUpdated->removeAll();
}

void BetLeaderboardPm::onApplicationLoginResponse(Ref<ApplicationLoginResponseMessage> message)
{
    auto part = message->response()->appLoginBetLeaderboard;
    // Later logins must not get past this point, because they would schedule the polling again.
    // Without bet leaderboards in the first login, polling doesn't start at all.
    if (!message->firstLogin() || !part)
        return;
    _definitions = part->definitions;
    DataPollingService::instance->scheduleDataPolling(DataPollingSchedulerId::Scheduler_30_Seconds, this);
}

Ref<BaseOrvixRPCObject> BetLeaderboardPm::createDataPollingRequest()
{
    return isInLobby() ? make<BetLeaderboardDefinitionRequest>() : nullptr;
}

void BetLeaderboardPm::onDefinitionsResponse(Ref<BetLeaderboardDefinitionResponse> response)
{
    _definitions = response->definitions;
    _definitionsUpdated->dispatch();
}

Ref<List<Ref<BetLeaderboardDefinition>>> BetLeaderboardPm::getDefinitionsWithRoomId(double roomId) const
{
    // A definition without a list of rooms matches no room.
    return allIn(_definitions, [&](auto& each) { return each.roomIds && each.roomIds->contains(roomId); });
}

Ref<BetLeaderboardDefinition> BetLeaderboardPm::getDefinitionById(double definitionId) const
{
    return firstIn(_definitions, [&](auto& definition) { return definition.id == definitionId; });
}

Ref<BetLeaderboardDefinition> BetLeaderboardPm::getDefinitionByProgramName(Text programName) const
{
    return firstIn(_definitions, [&](auto& definition) { return definition.programName == programName; });
}

double BetLeaderboardPm::getLeaderboardDefinitionPrizePool(double definitionId, double totalBet) const
{
    auto definition = getDefinitionById(definitionId);
    // The prize pool depends on the bet: the definition picks the level for this total bet. An
    // unknown definition and a bet without a level both give -1.
    auto level = definition ? definition->getBetLevelByBetAmount(totalBet) : nullptr;
    return level ? level->lastKnownPrizePool : -1;
}

// ---- Ace tournaments ----

void AceTournamentPm::destroyByContext()
{
    instance = nullptr;
    _definitions = nullptr;
}

void AceTournamentPm::onApplicationLoginResponse(Ref<ApplicationLoginResponseMessage> message)
{
    // Only the first login sets the list. Later ones would overwrite what updateDefinition() has
    // changed since.
    if (auto part = message->response()->appLoginAceTournament; part && message->firstLogin())
        _definitions = part->definitions;
}

Ref<AceTournamentDefinition> AceTournamentPm::getDefinition(double tournamentDefinitionId)
{
    return firstIn(_definitions, [&](auto& definition) { return definition.id == tournamentDefinitionId; });
}

void AceTournamentPm::updateDefinition(Ref<AceTournamentDefinition> definition)
{
    if (!definition)
        return;
    // Leaves out the held definition with this id before the new one is added, so that an id
    // occurs once and getDefinition() can't find the outdated entry. The updated definition moves
    // to the end of the list.
    _definitions = allIn(_definitions, [&](auto& held) { return held.id != definition->id; });
    _definitions->push(definition);
}

void AceTournamentPm::loginToTournament(double tournamentDefinitionId)
{
    auto definition = getDefinition(tournamentDefinitionId);
    if (!definition)
        return logger.error("No ace tournament has the id {0}", tournamentDefinitionId);
    // Captures the definition itself and not its id, so that entering still works if
    // updateDefinition() replaces it in the meantime.
    auto enter = [definition] {
        // Set before the login to the room is requested, so that the id is in place when the room
        // needs it.
        SharedSlotRoomVars::instance()->aceTournamentDefinitionId = definition->id;
        LobbyPm::instance->requestLoginToRoomById(definition->roomId);
    };
    BackToLobbyHelper::leaveLobby(MethodTask::create({this, enter}));
}

Ref<BaseOrvixRPCObject> AceTournamentPm::ackTournament(double tournamentId)
{
    auto request = make<GenericData>()->add("tournamentId", tournamentId);
    // The caller gets the request back without waiting for an answer, and a failed acknowledgement
    // is neither shown nor repeated here.
    make<OrvixRPC>("aceTournamentFacade", "ackTournament", request)->ignoreErrors()->call();
    return request;
}
