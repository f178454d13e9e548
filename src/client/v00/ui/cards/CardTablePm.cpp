/*
 * Keeps the player's game in step with the server. An answer enters through
 * processOrQueueGameData(), waits in _queuedProcessedObject and becomes _currentProcessedObject
 * when it is handed to the views. Their report in onProcessGameDataCompleted() releases the next
 * waiting snapshot or schedules a request. After a completed game, arriving snapshots are dropped
 * until the ack is answered. Bets change the shown balance at once and go to the server with a
 * later pulse. takeOver() has to come before start(), which plays the snapshot that it stored.
 */
#include "v00/ui/cards/CardTablePm.h"

#include "data/cards/CardTableRecords.h"
#include "data/lobby/TableRooms.h"
#include "data/table/TableRecords.h"
#include "platform/clock/Clock.h"
#include "platform/log/Log.h"
#include "pm/CoinLedger.h"
#include "pm/LikesSentInterval.h"
#include "pm/LobbyPm.h"
#include "pm/UserPm.h"
#include "ui/application/ErrorPopup.h"
#include "ui/lobby/BackToLobbyHelper.h"
#include "v00/ui/cards/CardTableSignals.h"

// Requests of an earlier visit may still be on their way.
static constexpr int kRevisionLead = 100;
// At an uptime of 0 the elapsed time is 0 - (-1000) = 1000, which already meets RPC_INTERVAL, so
// the first request after a login needn't wait.
static constexpr double kLongAgo = -CardTablePm::RPC_INTERVAL;

void CardTablePm::note(Text line) { log().debug("{0}", line); }

// ---- Sitting down and getting up ----

void CardTablePm::requireSeat(Ref<CardTableGameData> game)
{
    if (!game || !game->appUserSeat())
        throw Error("The login of " + _facade + " has no seat for the player");
}

void CardTablePm::takeOver(Ref<Object> response, Ref<List<double>> betAmounts, int playerActionMaxDuration,
    double betLevelId, int actionRevision)
{
    auto game = gameOf(response);
    note(Text("Processing room login response with gameId ") + game->gameId);
    takeBetLevel(betAmounts, betLevelId);
    _playerActionMaxDuration = playerActionMaxDuration;
    _currentProcessedObject = response;
    // With a revision of 7 from the server, the first number used is 107. The sum is made in
    // double because an int could overflow.
    _actionRevision = toInt32(double(actionRevision) + kRevisionLead);
    _lastRpcTime = kLongAgo;
    _room = LobbyPm::instance->getRoomById(game->roomId);
}

void CardTablePm::start() { processOrQueueGameData(_currentProcessedObject); }

void CardTablePm::changeBetLevel(double betLevelId)
{
    send("changeBetLevel", request(Ask::BetLevel, betLevelId), {this, &CardTablePm::onBetLevelResponse});
}

bool CardTablePm::restartWith(Ref<Object> response)
{
    auto game = gameOf(response);
    // Runs before the seat is checked, so the old calls are ended even if the restart fails. The
    // old snapshots are cleared only on success.
    endCalls();
    if (!game || !game->appUserSeat()) {
        fail("The table at the new bet level has no seat for the player");
        return false;
    }
    log().debug("Changing the room's bet level and playing on new game {0}", game->gameId);
    takeBackUnsentBets();
    _currentProcessedObject = _queuedProcessedObject = nullptr;
    _isCurrentlyProcessingGameData = _awaitsAck = false;
    return true;
}

void CardTablePm::leaveCurrentGame()
{
    if (!currentGame())
        return;
    note(Text("Leaving current game ") + currentGame()->gameId);
    takeBackUnsentBets();
    // In the lobby nobody needs to hear that this failed: a seat that was lost can't be left.
    auto askForBalance = [] {
        if (UserPm::instance)
            UserPm::instance->updateUserBalanceFromServer();
    };
    // Doesn't use send(), which would drop the call during a change of bet level and would show a
    // popup on an error.
    auto call = make<OrvixRPC>(_facade, "leaveGame", request(Ask::Leave));
    call->onSuccess()->addOnce(askForBalance);
    call->onFailure(askForBalance)->call();
}

// ---- Snapshots ----

// A poll can bring the next game before the results of this one were shown, or before the answer to their ack.
bool CardTablePm::comesTooEarly(Ref<CardTableGameData> game)
{
    auto waiting = gameOf(_queuedProcessedObject);
    // If the completed game 5 is waiting and game 6 arrives, game 6 is dropped so that the results
    // of game 5 are still shown. Another snapshot of game 5 may pass.
    return _awaitsAck || (waiting && waiting->isCompleted() && waiting->gameId != game->gameId);
}

void CardTablePm::processOrQueueGameData(Ref<Object> snapshot)
{
    if (isChangingBetLevel())
        return;
    auto game = gameOf(snapshot);
    if (!game)
        return fail("An answer of " + _facade + " has no game");
    // There is one waiting place, not a list: a snapshot that passes replaces the one before, and
    // one that doesn't pass is dropped.
    if (!isOver(game->gameId) && !comesTooEarly(game) && takesSlot(game, gameOf(_queuedProcessedObject))) {
        _queuedProcessedObject = snapshot;
        if (isHalted(Hook::Queued, nullptr))
            return;
    }
    if (_isCurrentlyProcessingGameData)
        return;
    if (_queuedProcessedObject)
        processQueuedGameData();
    else
        keepPulsing();
}

void CardTablePm::processQueuedGameData()
{
    auto snapshot = std::exchange(_queuedProcessedObject, nullptr);
    auto previous = currentGame(), game = gameOf(snapshot);
    if (isOver(game->gameId))
        return;
    // Stored before anything is announced, because listeners read currentGame(). The previous game
    // had to be read before this.
    _currentProcessedObject = snapshot;
    if (isHalted(Hook::HandingOver, nullptr))
        return;

    bool hasChanged = (previous ? previous->status() : nullptr) != game->status();
    if (log().isDebugEnabled())
        note(Text("Processing Game #") + game->gameId + " Data: status=" + Value(game->status())
            + (hasChanged ? " (changed!)" : "") + ", players:" + int(game->seated().size()));
    auto seat = game->appUserSeat();
    if (!seat) {
        note(Text("Game #") + game->gameId + " - App User is missing from game - assuming kicked out");
        return loseSeat();
    }
    // The table has gone on without this client.
    if (previous && previous->gameId != game->gameId && !isOver(previous->gameId)) {
        // No ack leads to the new game here. If game 5 is still open and game 6 arrives, game 5 is
        // listed as completed and game 6 begins at once.
        _completedGameIds.push_back(previous->gameId);
        beginGame(game);
    }
    if (game->isCompleted()) {
        onGameCompleted();
        completeGame(game->gameId, seat);
        _awaitsAck = true;
    }
    if (hasChanged)
        announceStatus();
    // A listener may have left the room.
    if (!isSeated())
        return;
    // Set before the announcement, because the views may report back during it. Set afterwards, it
    // would overwrite their report and block all later snapshots.
    _isCurrentlyProcessingGameData = true;
    announceSnapshot();
}

void CardTablePm::onProcessGameDataCompleted()
{
    // A waiting snapshot is shown first, and the next request follows its report. After the room
    // is left there is no current game, so nothing may be scheduled.
    _isCurrentlyProcessingGameData = false;
    if (_queuedProcessedObject) {
        note("Processing queued game data");
        processQueuedGameData();
    } else if (isSeated()) {
        scheduleNextRequest();
    }
}

void CardTablePm::ackGame()
{
    note(Text("Send Ack Game Request for game #") + currentGame()->gameId);
    send("ackGame", request(Ask::Ack), {this, &CardTablePm::onAckResponse});
}

void CardTablePm::onAckResponse(Ref<Object> response)
{
    if (auto game = gameOf(response)) {
        note(Text("Processing ACK response for previous game, new game is ") + game->gameId
            + " with status=" + Value(game->status()));
        // The waiting snapshot and both flags are reset before the new game is passed on;
        // otherwise it would be dropped as too early or left waiting for the views.
        _queuedProcessedObject = nullptr;
        _isCurrentlyProcessingGameData = _awaitsAck = false;
        beginGame(game);
    }
    processOrQueueGameData(response);
}

void CardTablePm::beginGame(Ref<CardTableGameData> game)
{
    noteLevelBeforeGame();
    _serverNeedsGameBetUpdate = false;
    onNextGame(game);
    takeBackUnsentBets();
    // The balance of a completed game may contain a win that the player hasn't seen yet, so it
    // isn't taken here.
    if (!game->isCompleted())
        takeServerBalance(game);
}

// ---- The pulse ----

void CardTablePm::scheduleNextRequest()
{
    double elapsed = Clock::the().uptime() - _lastRpcTime;
    Text ofGame = Text("(gameId=") + currentGame()->gameId + ")";
    if (elapsed >= RPC_INTERVAL) {
        note("Requesting next game data Now. " + ofGame);
        return requestNextGameData();
    }
    // Rounded up so that the gap doesn't fall below the interval: after 300.4 milliseconds, 699.6
    // are left and the delay is 700.
    int delay = toInt32(std::ceil(RPC_INTERVAL - elapsed));
    note(Text("Requesting next game data in ") + delay + " millis... " + ofGame);
    schedulePulse(delay);
}

// After an answer that was dropped: no report of the views follows it, and maybe no other answer.
void CardTablePm::keepPulsing()
{
    // The call that has brought it has not ended yet.
    auto callsUnderWay = std::ranges::count_if(_rpcCalls, [](auto& call) { return !call->isDisposed(); });
    // An open ack, a set timer or a second call will keep the requests going by itself. A count of
    // 1 is just the call that brought this answer, so a new request is needed.
    if (!_awaitsAck && !_timeoutId && callsUnderWay <= 1 && isSeated() && currentGame()->appUserSeat())
        scheduleNextRequest();
}

void CardTablePm::requestNextGameData()
{
    if (!isSeated())
        return;
    // Changed bets are sent in place of the poll, not in addition to it.
    if (_serverNeedsGameBetUpdate) {
        log().debug("Game Bet changed since last pulse, updating server");
        return sendBets();
    }
    log().debug("Game Bet has not changed since last pulse, polling server for game data");
    send("requestGameData", request(Ask::Poll, takeRevision()), {this, &CardTablePm::processOrQueueGameData});
}

// ---- Calls ----

void CardTablePm::sendLike(double userId)
{
    send("sendLike", request(Ask::Like, userId), {this, &CardTablePm::processOrQueueGameData});
    LikesSentInterval::markLikeSent(userId);
}

Ref<OrvixRPCObject> CardTablePm::request(Ask ask, double value)
{
    return createRequest(ask, currentGame()->roomId, currentGame()->gameId, value);
}

void CardTablePm::send(Text method, Ref<OrvixRPCObject> request, OrvixRPC::Callback callback)
{
    if (!isSeated() || isChangingBetLevel())
        return;
    auto call = make<OrvixRPC>(_facade, method, request, callback);
    if (isHalted(Hook::BeforeRecording, call))
        return;
    noteCall(call->fullEndpoint());
    // Counts for calls of every kind made here: after a like at 5000, a request that is scheduled
    // next goes out no earlier than 6000.
    _lastRpcTime = Clock::the().uptime();
    track(call);
    if (!isHalted(Hook::BeforeSending, call))
        call->onError({this, &CardTablePm::onError})->call();
}

bool CardTablePm::onError(Ref<OrvixRPCError> error)
{
    // A removal is ignored while the bet level changes, but other errors are shown even then.
    if (error->errorCode != _removalCode) {
        fail(error->errorMessage);
    } else if (!isChangingBetLevel()) {
        log().error("Player was KICKED OUT of room, showing popup");
        loseSeat();
    }
    return true;
}

void CardTablePm::fail(Text message)
{
    // Only the first failure shows a popup; later ones are dropped.
    if (!std::exchange(_hasFailed, true))
        ErrorPopup::whenFree(
            {this, [message] { ErrorPopup::showOnSpinError(message, &BackToLobbyHelper::goBackWithDefaultTask); }});
}

// ---- Coins ----

bool CardTablePm::isBetPossible(double betAmount) const { return UserPm::instance->userBalanceModel() >= betAmount; }

void CardTablePm::stake(double coins, const char* method)
{
    // The ledger gets the stake under the facade and method name. Taking bets back uses the same
    // form of name, so the two must match.
    CoinLedger::stake(coins, (_facade + "." + method).str().c_str());
    double balance = UserPm::instance->userBalanceModel();
    as<CardTableSignals>(tableSignals())->appUserBalanceDeducted()->dispatchInTurns(balance);
}

void CardTablePm::takeBackUnsentBets()
{
    double before = UserPm::instance->userBalanceModel();
    CoinLedger::takeBackUnsentStakes((_facade + "." + betMethod()).str().c_str());
    announceBalance(before);
}

void CardTablePm::takeBackBets(double coins)
{
    double before = UserPm::instance->userBalanceModel();
    CoinLedger::takeBackStake((_facade + "." + betMethod()).str().c_str(), coins);
    announceBalance(before);
}

void CardTablePm::announceBalance(double before)
{
    // Stays silent if nothing was given back or taken.
    if (double balance = UserPm::instance->userBalanceModel(); balance != before)
        as<CardTableSignals>(tableSignals())->appUserBalanceDeducted()->dispatchInTurns(balance);
}

double CardTablePm::getMaxBet()
{
    auto level = roomBetLevel();
    return level ? level->maxTotalBetInGame : std::numeric_limits<double>::infinity();
}

bool CardTablePm::isPresentState(Ref<CardTableGameData> game)
{
    if (!game || game->isCompleted() || !game->appUserSeat() || isOver(game->gameId))
        return false;
    // A waiting snapshot is newer than the shown one, so it sets the standard: if version 8 is
    // waiting, version 7 fails and another version 8 passes.
    auto waiting = gameOf(_queuedProcessedObject);
    auto latest = waiting ? waiting : currentGame();
    return game->gameId == latest->gameId && game->version >= latest->version;
}

void CardTablePm::takeServerBalance(Ref<CardTableGameData> game)
{
    auto seat = game->appUserSeat();
    if (!seat)
        return;
    // Read before both ledger calls, since either may change the balance, and listeners then hear
    // of it once.
    double before = UserPm::instance->userBalanceModel();
    CoinLedger::showOutcome();
    CoinLedger::takeBalance(seat->balance, game);
    announceBalance(before);
}
