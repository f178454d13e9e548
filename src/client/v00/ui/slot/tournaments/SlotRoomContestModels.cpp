// A slot room's models of its tournament, its leaderboards and its ace tournament.
#include "com/kelvark/CoreUtils.h"
#include "common/utils/ListSearch.h"
#include "data/acetournament/AceTournamentMessages.h"
#include "data/betleaderboard/BetLeaderboardMessages.h"
#include "data/leaderboards/SlotLeaderboardMessages.h"
#include "data/lobby/RoomLoginResponse.h"
#include "data/slot/SpinResponse.h"
#include "data/tournaments/TournamentMessages.h"
#include "platform/log/Log.h"
#include "pm/AceTournamentPm.h"
#include "pm/CoinLedger.h"
#include "pm/InsufficientFundsHelper.h"
#include "pm/SlotLeaderboardsPm.h"
#include "pm/TournamentPm.h"
#include "pm/UserPm.h"
#include "rpc/OrvixRPC.h"
#include "services/leaderboards/SlotLeaderboardCommand.h"
#include "services/slot/messages/LeaderboardClosedRPCError.h"
#include "services/slot/messages/TournamentClosedRPCError.h"
#include "services/tournaments/TournamentCommand.h"
#include "ui/polling/DataPollingService.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/acetournament/SlotRoomAceTournamentPm.h"
#include "v00/ui/slot/betleaderboard/SlotRoomBetLeaderboardPm.h"
#include "v00/ui/slot/features/doubleup/DoubleUpSpin.h"
#include "v00/ui/slot/leaderboards/SlotRoomLeaderboardPm.h"
#include "v00/ui/slot/tournaments/SlotRoomTournamentPm.h"

static constinit Log tournamentLog(SlotRoomTournamentPm::record);
static constinit Log leaderboardLog(SlotRoomLeaderboardPm::record);
static constinit Log betLeaderboardLog(SlotRoomBetLeaderboardPm::record);
static constinit Log aceLog(SlotRoomAceTournamentPm::record);

// For so long the standings that a spin has brought spare a poll.
static constexpr int kFreshMillis = 5000;

// Takes the difference in double, since subtracting two ints could overflow.
static int millisSince(int time) { return toInt32(double(CoreUtils::getTimer2()) - time); }

static void startPolling(Ref<IPollingDataRequestProvider> model, bool atOnce = false)
{
    DataPollingService::instance->scheduleDataPolling(DataPollingSchedulerId::Scheduler_6_Seconds, model, atOnce);
}

static void stopPolling(Ref<IPollingDataRequestProvider> model, Log& log, const char* what)
{
    log.debug("Removing {0} Summary Scheduling", what);
    if (auto polling = DataPollingService::instance)
        polling->removeDataPollingScheduler(DataPollingSchedulerId::Scheduler_6_Seconds, model);
}

static bool isPollDue(int lastSpinResponseTime, Log& log, const char* what, double id)
{
    int elapsed = millisSince(lastSpinResponseTime);
    // Exactly 5000 ms still counts as fresh. A model that gets false skips this round but stays
    // scheduled, so it is asked again at the next one.
    if (elapsed > kFreshMillis) {
        log.debug("Creating Data Polling Request for {0} {1}", what, id);
        return true;
    }
    log.debug(
        "Skipping creation of Data Polling Request for {0} {1} - Time Passed Since Last Spin Response is only {2}",
        what, id, elapsed);
    return false;
}

static void logFailedRequest(Log& log, const char* what)
{
    log.error(
        "The {0} Summary request ended with an RPC error - we'll just sleep a while before making a new request", what);
}

// ---- The tournament ----

void SlotRoomTournamentPm::destroy()
{
    tournamentLog.info("#$# Destroying");
    instance = nullptr;
    if (isTournamentActive())
        stopPolling(this, tournamentLog, "Tournament");
    // Listeners are dropped here, so a signal that is still referenced elsewhere can't call into
    // views of the room that was left.
    for (auto& signal : {tournamentDataPollingDataArrived, visuallyUpdateAppUserDataSignal, tournamentCompletedByUser})
        signal->removeAll();
    _tournamentData = nullptr;
}

void SlotRoomTournamentPm::setActiveTournament(double tournamentId)
{
    tournamentLog.info("Setting Active Tournament to {0} and polling data on this instance", tournamentId);
    _tournamentId = tournamentId;
    // The model gets only an id here and has no standings to show yet, so it asks for the first
    // poll at once. The leaderboard model below receives its data directly and doesn't.
    if (isTournamentActive())
        startPolling(this, true);
}

void SlotRoomTournamentPm::visuallyUpdateAppUserData()
{
    if (isTournamentActive())
        visuallyUpdateAppUserDataSignal->dispatchInTurns();
}

bool SlotRoomTournamentPm::isUserCompletedMatch() const
{
    if (!isTournamentActive()) {
        tournamentLog.error("Tournament not active!");
        return false;
    }
    // Until the first standings arrive, the player counts as not finished. Only a known count of 0
    // spins completes the tournament.
    auto player = _tournamentData ? _tournamentData->appUser() : nullptr;
    return player && player->spinsLeft == 0;
}

// Ends the tournament from the player's side. Polling stops first, then the room's listeners are
// told, and last TournamentPm gets the id.
void SlotRoomTournamentPm::completeTournament()
{
    stopPolling(this, tournamentLog, "Tournament");
    tournamentCompletedByUser->dispatch();
    TournamentPm::instance->completeTournament(_tournamentId);
}

Ref<BaseOrvixRPCObject> SlotRoomTournamentPm::createDataPollingRequest()
{
    if (!isTournamentActive()) {
        stopPolling(this, tournamentLog, "Tournament");
        return nullptr;
    }
    // The spin time changes only when a spin brought tournament data, so spins without standings
    // don't hold polls back.
    if (!isPollDue(_lastSpinResponseTime, tournamentLog, "Tournament", _tournamentId))
        return nullptr;
    return make<TournamentDataRequest>(_tournamentId, TournamentDataRequest::SLOT_LEADER_BOARD, true);
}

void SlotRoomTournamentPm::onSpinResponse(Ref<SpinResponse> response)
{
    if (!isTournamentActive() || !response->tournamentData)
        return;
    _lastSpinResponseTime = CoreUtils::getTimer2();
    offer(response->tournamentData);
}

void SlotRoomTournamentPm::onTournamentClosedRPCError(Ref<TournamentClosedRPCError> error)
{
    // Errors from other sources than a spin are ignored here, so they don't tell the room that the
    // player has finished.
    if (error->source == TournamentClosedRPCError::SOURCE_SPIN)
        tournamentCompletedByUser->dispatch();
}

void SlotRoomTournamentPm::onTournamentDataResponse(Ref<TournamentDataResponse> response)
{
    // A failure arrives as a special response object that is recognized by identity. It has to be
    // sorted out before the response is read as standings. The schedule stays in place, so a later
    // round tries again.
    if (response == TournamentCommand::TournamentsSummaryRequest_RpcError())
        return logFailedRequest(tournamentLog, "Tournament");
    tournamentLog.debug("TournamentDataResponse Arrived (the user is not spinning too fast)");
    if (!DataPollingService::isAnswerOutdated())
        offer(response->tournamentData);
}

// Takes standings from a spin or a poll if they belong to this tournament and are newer than the
// ones held.
void SlotRoomTournamentPm::offer(Ref<TournamentData> data)
{
    if (!data || data->id != _tournamentId)
        return;
    // Standings without the user's own entry are replaced by whatever comes next, whatever its
    // age. Otherwise the held ones stay unless they are older than the new ones, so an answer that
    // was overtaken can't turn the score back.
    if (_tournamentData && _tournamentData->appUser() && !_tournamentData->isOlderThan(data))
        return;
    _tournamentData = data;
    tournamentLog.debug("Dispatching about update of tournamentId = {0}", data->id);
    tournamentDataPollingDataArrived->dispatch();
}

// ---- The leaderboard ----

void SlotRoomLeaderboardPm::destroy()
{
    leaderboardLog.info("#$# Destroying");
    instance = nullptr;
    if (isLeaderboardActive())
        stopPolling(this, leaderboardLog, "Leaderboard");
    for (auto& signal :
        {leaderboardDataPollingDataArrived, visuallyUpdateAppUserDataSignal, leaderboardCompletedByUser})
        signal->removeAll();
    _leaderboardData = nullptr;
}

void SlotRoomLeaderboardPm::setActiveLeaderboard(Ref<SlotLeaderboardData> leaderboard)
{
    leaderboardLog.info("Setting Active Leaderboard to {0} and polling data on this instance", leaderboard);
    _leaderboardData = leaderboard;
    // Null switches the leaderboard off: it is stored, but no polling starts.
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
    // The request below needs the room's id from SlotRoomManager, so polling also ends once no
    // slot room is active.
    if (!isLeaderboardActive() || !SlotRoomManager::isActive()) {
        stopPolling(this, leaderboardLog, "Leaderboard");
        return nullptr;
    }
    if (!isPollDue(_lastSpinResponseTime, leaderboardLog, "Leaderboard", _leaderboardData->id))
        return nullptr;
    return make<SlotLeaderboardDataRequest>(
        SlotRoomManager::instance->roomId(), SlotLeaderboardDataRequest::SLOT_LEADER_BOARD);
}

void SlotRoomLeaderboardPm::onSpinResponse(Ref<SpinResponse> response) { takeFromPlay(response->slotLeaderboardData); }

void SlotRoomLeaderboardPm::onDoubleUpSpinResponse(Ref<DoubleUpSpinResponse> response)
{
    // The polling service is told about this spin before its standings are taken. Double-up spins
    // have a response type of their own and don't come through onSpinResponse().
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
    // This is the only check that keeps an overtaken poll from replacing newer standings, because
    // take() compares neither ids nor ages.
    if (!DataPollingService::isAnswerOutdated())
        take(response->leaderboardData);
}

void SlotRoomLeaderboardPm::takeFromPlay(Ref<SlotLeaderboardData> data)
{
    if (!isLeaderboardActive() || !data)
        return;
    // Reached only if the play brought standings. A spin without them leaves the time as it was,
    // and polls go on.
    _lastSpinResponseTime = CoreUtils::getTimer2();
    take(data);
}

void SlotRoomLeaderboardPm::take(Ref<SlotLeaderboardData> data)
{
    if (!data)
        return;
    // The data is in place before the signal, so listeners read the new standings. Null never gets
    // here: an answer without standings keeps the old ones.
    _leaderboardData = data;
    leaderboardLog.debug("Dispatching about update of leaderboardId = {0}", data->id);
    leaderboardDataPollingDataArrived->dispatch();
    slotLeaderboardsPm->updatePrizePool(data);
}

// ---- The bet leaderboards ----

void SlotRoomBetLeaderboardPm::destroy()
{
    betLeaderboardLog.info("#$# Destroying");
    stopPolling(this, betLeaderboardLog, "Leaderboard");
    _leaderboardDatas = nullptr;
    _lastSpinResponseTime = 0;
    _updateView->removeAll();
    instance = nullptr;
}

void SlotRoomBetLeaderboardPm::onRoomLoginResponse(Ref<SlotRoomLoginResponse> response)
{
    // A login without bet leaderboards leaves the model as it is, and no polling starts.
    if (response->betLeaderboards && !response->betLeaderboards->isEmpty())
        setActiveLeaderboards(response->betLeaderboards);
}

void SlotRoomBetLeaderboardPm::setActiveLeaderboards(Ref<List<Ref<BetLeaderboardLogin>>> betLeaderboards)
{
    // Builds a new list, so entries from an earlier login don't survive. Each entry joins the
    // standings with the clip URLs that come only with the login.
    _leaderboardDatas = make<List<Ref<SlotRoomBetLeaderboardData>>>();
    for (auto& login : presentIn(betLeaderboards)) {
        if (!login->leaderboard) {
            betLeaderboardLog.warn("A bet leaderboard of the room came without its standings: {0}", login->roomPakUrl);
            continue;
        }
        auto entry = make<SlotRoomBetLeaderboardData>();
        entry->definitionId = login->leaderboard->definitionId;
        entry->leaderboardId = login->leaderboard->leaderboardId;
        entry->roomPakUrl = login->roomPakUrl;
        entry->endPopupPakUrl = login->endPopupPakUrl;
        entry->infoPopupPakUrl = login->infoPopupPakUrl;
        entry->leaderboard = login->leaderboard;
        _leaderboardDatas->push(entry);
    }
    // The standings from the login count as fresh, as if a spin had brought them. The first
    // request is therefore held back until more than 5000 ms have passed.
    _lastSpinResponseTime = CoreUtils::getTimer2();
    if (isActive())
        startPolling(this);
}

// Finds an entry by its definition, which stays the same while the leaderboard id changes from run
// to run. Returns null for a definition that the login didn't name.
Ref<SlotRoomBetLeaderboardData> SlotRoomBetLeaderboardPm::entryOf(double definitionId) const
{
    return firstIn(_leaderboardDatas, [&](auto& entry) { return entry.definitionId == definitionId; });
}

// Parks the new standings in leaderboardOnSpin until visuallyUpdateAfterSpin() shows them, so the
// panel doesn't reveal a result early. The id changes at once, so the next request already asks
// for the new run.
void SlotRoomBetLeaderboardPm::onSpinResponse(Ref<SpinResponse> response)
{
    _lastSpinResponseTime = CoreUtils::getTimer2();
    for (auto& leaderboard : presentIn(response->betLeaderboards))
        if (auto entry = entryOf(leaderboard->definitionId)) {
            entry->leaderboardId = leaderboard->leaderboardId;
            entry->leaderboardOnSpin = leaderboard;
        }
}

void SlotRoomBetLeaderboardPm::onLeaderboardResponse(Ref<BetLeaderboardResponse> response)
{
    if (DataPollingService::isAnswerOutdated())
        return;
    for (auto& leaderboard : presentIn(response->betLeaderboards))
        if (auto entry = entryOf(leaderboard->definitionId)) {
            entry->leaderboardId = leaderboard->leaderboardId;
            entry->leaderboard = leaderboard;
            // A poll that isn't outdated is newer than the standings still parked from a spin.
            // Without this line, visuallyUpdateAfterSpin() would put the older ones back.
            entry->leaderboardOnSpin = nullptr;
        }
}

void SlotRoomBetLeaderboardPm::visuallyUpdateAfterSpin()
{
    bool changed = false;
    for (auto& entry : presentIn(_leaderboardDatas)) {
        // Taking the parked standings out makes a second call without a new spin do nothing.
        if (auto ofSpin = std::exchange(entry->leaderboardOnSpin, nullptr)) {
            entry->leaderboard = ofSpin;
            // A panel that still looked for the last run has removed it meanwhile.
            entry->leaderboardId = ofSpin->leaderboardId;
            changed = true;
        }
    }
    // Sent once after the loop, so listeners find all entries up to date.
    if (changed)
        _updateView->dispatchInTurns();
}

Ref<BetLeaderboard> SlotRoomBetLeaderboardPm::getLeaderboard(double leaderboardId) const
{
    auto entry = firstIn(_leaderboardDatas, [&](auto& each) { return each.leaderboardId == leaderboardId; });
    return entry ? entry->leaderboard : nullptr;
}

Ref<BetLeaderboard> SlotRoomBetLeaderboardPm::getLeaderboardByDefinitionId(double definitionId) const
{
    auto entry = entryOf(definitionId);
    return entry ? entry->leaderboard : nullptr;
}

// Forgets the current run but keeps the entry and its definition. Setting the id to 0 makes
// getBetLeaderboardRequest() ask by definition, which is how the next run is found.
void SlotRoomBetLeaderboardPm::removeLeaderboardForDefinitionId(double definitionId)
{
    for (auto& entry : presentIn(_leaderboardDatas))
        if (entry->definitionId == definitionId) {
            entry->leaderboardId = 0;
            entry->leaderboard = nullptr;
        }
}

Ref<BetLeaderboardRequest> SlotRoomBetLeaderboardPm::getBetLeaderboardRequest() const
{
    if (!isActive())
        return nullptr;
    auto request = make<BetLeaderboardRequest>();
    // Each entry goes into exactly one list. One with definition 5 and leaderboard 40 asks for
    // leaderboard 40; after its removal it asks for definition 5. An answer with leaderboard 41
    // for definition 5 then fills the entry again.
    for (auto entry : _leaderboardDatas) {
        if (entry->leaderboardId != 0)
            request->leaderboardIds->push(entry->leaderboardId);
        else
            request->definitionIds->push(entry->definitionId);
    }
    return request;
}

Ref<BaseOrvixRPCObject> SlotRoomBetLeaderboardPm::createDataPollingRequest()
{
    // Without active leaderboards the result is null as well, through getBetLeaderboardRequest().
    // Unlike the models above, this one stays scheduled then, until destroy().
    return millisSince(_lastSpinResponseTime) > kFreshMillis ? getBetLeaderboardRequest() : nullptr;
}

// ---- The ace tournament ----

static constexpr const char* kAceFacade = "aceTournamentFacade";

void SlotRoomAceTournamentPm::destroy()
{
    aceLog.info("#$# Destroying");
    stopPolling(this, aceLog, "AceTournament");
    instance = nullptr;
}

Ref<AceTournamentDefinition> SlotRoomAceTournamentPm::tournamentDefinition() const
{
    return AceTournamentPm::instance ? AceTournamentPm::instance->getDefinition(tournamentDefinitionId) : nullptr;
}

void SlotRoomAceTournamentPm::onRoomLoginResponse(Ref<SlotRoomLoginResponse> response)
{
    auto login = response->aceTournamentLoginData;
    if (!login || !login->definition)
        return;
    // The definition is kept even if the player hasn't joined a tournament yet, because
    // joinTournament() needs its id and bet levels. Polling starts only if there is tournament
    // data.
    tournamentDefinitionId = login->definition->id;
    _tournamentData = login->tournamentData;
    AceTournamentPm::instance->updateDefinition(login->definition);
    if (!_tournamentData)
        return;
    // Restores the level that the player joined with, found by its bet, since the tournament data
    // carries only the amount.
    _lastBetLevelDefinition = login->definition->getBetLevelByJoinBet(_tournamentData->joinBet);
    startPolling(this);
}

void SlotRoomAceTournamentPm::onSpinResponse(Ref<SpinResponse> response)
{
    if (isActive() && response->aceTournament)
        updateTournamentData(response->aceTournament, true);
}

void SlotRoomAceTournamentPm::onTournamentResponse(Ref<AceTournamentData> data)
{
    takeAnswer(data, DataPollingService::isAnswerOutdated());
}

// Both kinds of answers end here: those to polls and those to
// collectFlyingObjectsAndGetTournamentData(). They differ only in how the caller tells that an
// answer is outdated.
void SlotRoomAceTournamentPm::takeAnswer(Ref<AceTournamentData> data, bool isOutdated)
{
    // An answer for a room that was left would make a contest of this one.
    if (!isActive())
        return;
    // A closed tournament stays closed. If 7 is held as closed and an answer still shows 7 as
    // open, only the flying objects are taken from it.
    bool wouldReopen = _tournamentData->closed && !data->closed && data->tournamentId == _tournamentData->tournamentId;
    if (isOutdated || wouldReopen || isOfEarlierTournament(data))
        return keepFlyingObjectsOf(data);
    updateTournamentData(data, false);
}

// With tournament 9 current and 7, 8 and 9 remembered, data of 8 is earlier, while data of 9 or of
// an unknown 10 is not. The first comparison is needed because the current id is usually in the
// list too.
bool SlotRoomAceTournamentPm::isOfEarlierTournament(Ref<AceTournamentData> data) const
{
    return data->tournamentId != _tournamentData->tournamentId && _heldTournamentIds->contains(data->tournamentId);
}

// The server names each flying object only once.
void SlotRoomAceTournamentPm::keepFlyingObjectsOf(Ref<AceTournamentData> passedOver)
{
    if (!isActive() || !passedOver || passedOver == _tournamentData
        || passedOver->tournamentId != _tournamentData->tournamentId)
        return;
    // The list is taken out of the passed-over data, so handling the same data twice can't add its
    // objects twice.
    auto names = std::exchange(passedOver->newFlyingObjects, nullptr);
    if (!names)
        return;
    // Objects that were passed over go before the current ones: a and b, with c in the current
    // data, become a, b, c.
    if (_tournamentData->newFlyingObjects)
        names->append(*_tournamentData->newFlyingObjects);
    _tournamentData->newFlyingObjects = names;
}

// Stores new data in one of two ways. Data from a spin waits in tournamentDataFromSpin until
// visuallyUpdateAfterSpin(), while data from other answers is shown at once.
void SlotRoomAceTournamentPm::updateTournamentData(Ref<AceTournamentData> data, bool fromSpin)
{
    lastDataTime = CoreUtils::getTimer2();
    // Remembers the tournament held so far before it can be replaced, which lets
    // isOfEarlierTournament() recognize its late answers.
    if (isActive() && !_heldTournamentIds->contains(_tournamentData->tournamentId))
        _heldTournamentIds->push(_tournamentData->tournamentId);
    // If a second spin is answered before the first is shown, the first result is replaced, and
    // only its flying objects move to the current data.
    if (fromSpin)
        return keepFlyingObjectsOf(std::exchange(tournamentDataFromSpin, data));
    // Has to come before the next line, which adds the waiting spin's flying objects to whatever
    // data is current. Emptying tournamentDataFromSpin also keeps that older result from being
    // shown over this one.
    _tournamentData = data;
    keepFlyingObjectsOf(std::exchange(tournamentDataFromSpin, nullptr));
    _newDataArrived->dispatch();
}

void SlotRoomAceTournamentPm::visuallyUpdateAfterSpin()
{
    // The waiting result is taken out before the checks, so it is gone even if it isn't shown.
    auto ofSpin = std::exchange(tournamentDataFromSpin, nullptr);
    if (!isActive() || !ofSpin)
        return;
    // The current tournament may have changed while the result was waiting. An earlier one must
    // not come back.
    if (isOfEarlierTournament(ofSpin))
        return keepFlyingObjectsOf(ofSpin);
    _tournamentData = ofSpin;
    _newDataArrived->dispatchInTurns();
}

// Creates the request that reports the caught flying objects and asks for new data. It empties the
// list of caught objects, so call it only to send the result. When watching, or once the
// tournament is closed, it returns null and leaves the list alone.
Ref<AceTournamentDataRequest> SlotRoomAceTournamentPm::getAceTournamentRequest()
{
    if (!isActive() || _tournamentData->watchMode || _tournamentData->closed)
        return nullptr;
    auto names = make<List<Text>>();
    for (auto& caught : presentIn(_pendingServerFlyingObjects))
        names->push(caught->programName);
    _pendingServerFlyingObjects = make<List<Ref<AceTournamentFlyingObjectDefinition>>>();
    return make<AceTournamentDataRequest>(_tournamentData->tournamentId, names);
}

void SlotRoomAceTournamentPm::collectFlyingObjectsAndGetTournamentData()
{
    auto request = getAceTournamentRequest();
    if (!request)
        return;
    // It is repeated every few seconds: an error popup for each failure would bury the player.
    auto polling = DataPollingService::instance;
    // The count of answered spins is captured when the request is made. If it was 12 then and is
    // 13 when the answer comes, a spin has overtaken the answer, which is then treated as
    // outdated.
    auto onAnswer = [this, polling, spins = polling->spinsAnswered()](
                        Ref<AceTournamentData> data) { takeAnswer(data, polling->spinsAnswered() != spins); };
    make<OrvixRPC>(kAceFacade, "collectFlyingObjectsAndGetTournamentData", request, AnyFunction(this, onAnswer))
        ->ignoreErrors()
        ->call();
}

Ref<BaseOrvixRPCObject> SlotRoomAceTournamentPm::createDataPollingRequest()
{
    // The age is checked first, so a skipped round doesn't empty the list of caught objects. Here
    // lastDataTime also counts poll answers: one that arrived 400 ms after its poll is 5600 ms old
    // at the next 6-second round, so that round asks again.
    return millisSince(lastDataTime) < kFreshMillis ? nullptr : getAceTournamentRequest();
}

bool SlotRoomAceTournamentPm::canAfford(Ref<AceTournamentBetLevelDefinition> level) const
{
    // A free entry needs no coins. Otherwise a balance equal to the bet is enough.
    return level->hasFreeEntry || UserPm::instance->userBalanceModel() >= level->joinBet;
}

// Returns true if the request was sent, not if the player has joined; the callback gets the
// answer. If the player can't afford the level, a popup is shown and the callback is never called.
bool SlotRoomAceTournamentPm::joinTournament(
    Ref<AceTournamentBetLevelDefinition> level, Function<void(Ref<AceTournamentJoinResponse>)> callback)
{
    if (!canAfford(level)) {
        InsufficientFundsHelper::showInsufficientFundsPopups("join_ace_tournament", "Coins");
        return false;
    }
    _lastBetLevelDefinition = level;

    auto request = make<AceTournamentJoinRequest>(tournamentDefinitionId, level->joinBet, false, level->hasFreeEntry);
    auto onAnswer = [this, request, callback](Ref<AceTournamentJoinResponse> answer) {
        // Looks the definition up again, because it may have been replaced since the request, and
        // finds the level by its bet. The flag is updated before the callback runs, so a used free
        // entry is no longer offered there.
        for (auto& each : presentIn(tournamentDefinition()->betLevels))
            if (each->joinBet == request->joinBet)
                each->hasFreeEntry = answer->hasFreeEntry;
        callback(answer);
    };
    // The player has paid also after leaving the room.
    auto takeBalance = [](Ref<AceTournamentJoinResponse> answer) {
        // An answer without tournament data leaves the balance untouched.
        if (answer->tournamentData)
            CoinLedger::takeBalance(answer->newBalance, answer);
    };
    make<OrvixRPC>(kAceFacade, "joinTournament", request)
        ->addCallback({lasting(this), takeBalance})
        ->addCallback({this, onAnswer})
        ->call();
    return true;
}
