/*
 * Sends the player's bets and moves at a blackjack table to the server and passes the answers on
 * to processOrQueueGameData(). A bet or move that costs money changes the local balance or bet
 * first; if the server refuses it and isPresentState() accepts the answered state, the server's
 * figures are taken back. _gameBet holds the wished bet, _serverNeedsGameBetUpdate says that it is
 * still unsent, and _gameOfPendingMove marks an unanswered move. The login response has to come
 * first, since it supplies the seat, the bet and the action revision.
 */
#include "v00/ui/blackjack/pm/BlackjackRoomPm.h"

#include "common/utils/AspectHooks.h"
#include "data/blackjack/BlackjackRequests.h"
#include "data/blackjack/BlackjackUtils.h"
#include "data/lobby/TableRooms.h"
#include "platform/log/Log.h"
#include "pm/UserPm.h"
#include "v00/ui/blackjack/BlackjackRoomSignals.h"

// With constinit the logger is initialized at compile time, so it doesn't depend on the order in
// which static objects are constructed.
static constinit Log logger(BlackjackRoomPm::record);

void BlackjackRoomPm::destroy()
{
    // Cleared before the base class cleans up, so code that runs during the clean-up already finds
    // no open blackjack table.
    instance = nullptr;
    CardTablePm::destroy();
}

void BlackjackRoomPm::onRoomLoginResponse(Ref<BlackjackRoomLoginResponse> response)
{
    // This comes first because takeLogin() uses the app user's seat without checking it for null.
    requireSeat(response->gameData());
    if (response->user)
        UserPm::instance->updateBasicUser(response->user);
    // The cycle starts only once the room reports that it is fully initialized, and addOnce()
    // keeps a repeated signal from starting it again.
    signals->roomFullyInitialized()->addOnce(this, &BlackjackRoomPm::start);
    signals->appUserActionTimerElapsed()->add(this, &BlackjackRoomPm::onActionTimerElapsed);
    takeLogin(response);
    noteLevelBeforeGame();
}

// Shared by the login and by a change of the bet level: both replace the bet amounts, the time
// limit, the level and the revision, and both set the local bet to what the server has for the
// seat.
void BlackjackRoomPm::takeLogin(Ref<BlackjackRoomLoginResponse> response)
{
    auto seat = response->gameData()->getAppUser();
    takeOver(
        response, response->betAmounts, response->playerActionMaxDuration, response->betLevelId, seat->actionRevision);
    _gameBet = seat->betAmount;
}

void BlackjackRoomPm::onBetLevelResponse(Value answer)
{
    auto response = answer.as<BlackjackRoomLoginResponse>();
    // If the restart is turned down, the bet, limits and revision of the present table stay as
    // they are.
    if (!restartWith(response))
        return;
    takeLogin(response);
    // What was staked while the answer was on its way stayed at the old table.
    if (isPresentState(response->gameData()))
        takeServerBalance(response->gameData());
    signals->betLevelChanged()->dispatchInTurns(response);
    processOrQueueGameData(response);
}

// ---- The bet ----

void BlackjackRoomPm::requestSetGameBet(double gameBet, bool completeBets)
{
    note(Text("Setting in-memory gameBet to: ") + gameBet + " and marking that server needs update");
    _gameBet = gameBet;
    signals->totalBetChanged()->dispatchInTurns();
    // Until the bet is sent, further changes just overwrite _gameBet, so changes from 5 to 10 to
    // 20 can reach the server as a single request for 20.
    _serverNeedsGameBetUpdate = true;
    if (!completeBets)
        return;
    note("Complete-Bets requested, updating server immediately");
    sendGameBet(true);
}

void BlackjackRoomPm::sendGameBet(bool completeBets)
{
    auto game = currentGame();
    // Lowered before the call goes out, so that a bet changed while the answer is on its way
    // raises the flag again and gets sent as well.
    _serverNeedsGameBetUpdate = false;
    note(Text("Requesting game bet set for with gameId #") + game->gameId + "  Bet=" + _gameBet
        + " completeBets=" + Value(completeBets));
    if (completeBets)
        note("Sending with complete bets");
    // Kept so that onGameBetResponse() can tell the answer to the latest bet from the answer to an
    // earlier one.
    _betRevision = takeRevision();
    send("setGameBetAmount",
        make<BlackjackSetGameBetRequest>(game->roomId, game->gameId, _gameBet, completeBets, _betRevision),
        {this, &BlackjackRoomPm::onGameBetResponse});
}

void BlackjackRoomPm::onGameBetResponse(
    Ref<BlackjackSetGameBetResponse> response, Ref<BlackjackSetGameBetRequest> request)
{
    auto game = response->gameData();
    note("Processing Game Bet Response: " + Value(response->betStatus).toText());
    if (game && game->gameStatus == BlackjackGameStatus::PlacingBets)
        note("Resetting Game Bet Timer");
    // A refusal may undo the bet only if the player hasn't chosen another since. If bets went out
    // with revisions 7 and 8, a refusal of 7 changes nothing here, because the bet sent with 8 is
    // still open; the same goes for a newer bet that is still unsent.
    bool isLastWish = request->actionRevision == _betRevision && !_serverNeedsGameBetUpdate;
    if (response->betStatus != BlackjackBetStatus::Succeed && isLastWish && isPresentState(game)) {
        _gameBet = game->getAppUser()->betAmount;
        takeServerBalance(game);
        signals->totalBetChanged()->dispatchInTurns();
    }
    processOrQueueGameData(response);
}

// ---- Moves ----

void BlackjackRoomPm::replyInsurance(bool wantsInsurance)
{
    // Insurance costs half the bet, so a bet of 10 takes 5 from the balance. Declining takes
    // nothing but is still sent to the server.
    if (wantsInsurance)
        stake(appUser()->betAmount / 2, "replyInsurance");
    note("Player Action >> Replying Dealer with Insurance wantsInsurance=" + Value(wantsInsurance).toText());
    auto game = currentGame();
    send("replyInsurance", make<BlackjackInsuranceRequest>(game->roomId, game->gameId, takeRevision(), wantsInsurance),
        {this, &BlackjackRoomPm::onInsuranceResponse});
}

void BlackjackRoomPm::onInsuranceResponse(Ref<BlackjackInsuranceResponse> response)
{
    note("Insurance Response: " + Value(response->status).toText());
    // Replaces the balance from which replyInsurance() has already taken the stake.
    if (response->status != BlackjackInsuranceStatus::Succeed && isPresentState(response->gameData()))
        takeServerBalance(response->gameData());
    processOrQueueGameData(response);
}

Ref<BlackjackGamePlayerData> BlackjackRoomPm::appUser() { return currentGameData()->getAppUser(); }

bool BlackjackRoomPm::isHitPossible()
{
    return currentGameData()->isAppUserCurrentlyPlaying() && BlackjackUtils::isPlaying(appUser());
}

bool BlackjackRoomPm::isSplitBetPossible()
{
    // The additional bet equals the present one: with a bet of 10, the player must be able to bet
    // 10 more. Doubling follows the same rule.
    return isHitPossible() && BlackjackUtils::isSplitPossible(appUser()) && isBetPossible(appUser()->betAmount);
}

bool BlackjackRoomPm::isDoubleHitPossible()
{
    return isHitPossible() && BlackjackUtils::isDoubleHitPossible(appUser()) && isBetPossible(appUser()->betAmount);
}

bool BlackjackRoomPm::isMovePending()
{
    auto game = currentGame(), waiting = gameOf(_queuedProcessedObject);
    // _gameOfPendingMove is NaN when no move is open, and NaN equals no game id, so the first test
    // then fails without a separate flag. The second test covers an answer that has arrived but
    // isn't on the table yet.
    return _gameOfPendingMove == game->gameId || (waiting && waiting->version != game->version);
}

// The common path of all four moves. `Request` must derive from BlackjackActionRequest, because
// onActionResponse() reads the game id from it to close the pending move.
template <class Request> void BlackjackRoomPm::sendMove(const char* method)
{
    auto game = currentGame();
    // Set before the signal, so that listeners which ask isMovePending() are already told that a
    // move is open.
    _gameOfPendingMove = game->gameId;
    signals->appUserInput()->dispatchInTurns(false);
    send(method, make<Request>(game->roomId, game->gameId, takeRevision()), {this, &BlackjackRoomPm::onActionResponse});
}

void BlackjackRoomPm::requestHit()
{
    note("Player Action >> Requesting Hit");
    sendMove<BlackjackHitRequest>("requestHit");
}

void BlackjackRoomPm::requestStand()
{
    note("Player Action >> Requesting Stand");
    sendMove<BlackjackStandRequest>("requestStand");
}

void BlackjackRoomPm::requestSplitBet()
{
    // Checked before stake(), so that a split that isn't allowed leaves the balance untouched and
    // sends nothing.
    if (!isSplitBetPossible())
        throw Error("Split Bet not allowed");
    note("Player Action >> Requesting Split Bet");
    stake(appUser()->betAmount, "requestSplit");
    sendMove<BlackjackSplitRequest>("requestSplit");
}

void BlackjackRoomPm::requestDoubleHit()
{
    if (!isDoubleHitPossible())
        throw Error("Double Hit not allowed");
    note("Player Action >> Requesting Double Hit");
    // Taken at once, without waiting for the server; onActionResponse() restores the server's
    // balance if the move is refused.
    stake(appUser()->betAmount, "requestDoubleHit");
    sendMove<BlackjackDoubleHitRequest>("requestDoubleHit");
}

void BlackjackRoomPm::onActionTimerElapsed()
{
    note("App User's Action Timer elapsed, requesting Stand");
    cancelPulse();
    requestStand();
}

void BlackjackRoomPm::onActionResponse(Ref<BlackjackPlayerActionResponse> response, Ref<OrvixRPCObject> request)
{
    note("Action Response from Server >> Status: " + Value(response->status).toText());
    // Compares game ids so that a late answer from an earlier game doesn't close a move that is
    // open in the present one.
    if (as<BlackjackActionRequest>(request)->gameId == _gameOfPendingMove)
        _gameOfPendingMove = NaN;
    // The response must be marked before it is handed on below, because the kind of move is taken
    // from the request here.
    if (as<BlackjackDoubleHitRequest>(request))
        response->noteDoubleHit();
    if (response->status != BlackjackPlayerMoveStatus::Succeed && isPresentState(response->gameData()))
        takeServerBalance(response->gameData());
    processOrQueueGameData(response);
}

void BlackjackRoomPm::sendLike(double userId)
{
    note(Text("Player Action >> Send like to ") + userId);
    CardTablePm::sendLike(userId);
}

// ---- What it knows ----

Ref<BlackjackProcessedObject> BlackjackRoomPm::currentProcessedObject() const
{
    return as<BlackjackProcessedObject>(_currentProcessedObject);
}

Ref<BlackjackGameData> BlackjackRoomPm::currentGameData() { return as<BlackjackGameData>(currentGame()); }

Ref<BlackjackRoomBetLevel> BlackjackRoomPm::betLevel() const
{
    auto room = as<BlackjackRoom>(_room);
    // Null as long as the room isn't known as a blackjack room.
    return room ? room->getBetLevel(betLevelId()) : nullptr;
}

Ref<RoomBetLevel> BlackjackRoomPm::roomBetLevel() { return betLevel(); }

void BlackjackRoomPm::setCurrentDenominator(double value)
{
    note(Text("Setting currentDenominator - ") + value);
    _currentDenominator = value;
}

// ---- Its share in the cycle ----

Ref<TableSignals> BlackjackRoomPm::tableSignals() { return signals; }
Log& BlackjackRoomPm::log() { return logger; }
void BlackjackRoomPm::announceStatus() { signals->gameStatusChanged()->dispatchInTurns(currentGameData()->gameStatus); }
void BlackjackRoomPm::announceSnapshot() { signals->gameDataArrived()->dispatchInTurns(currentProcessedObject()); }

Ref<CardTableGameData> BlackjackRoomPm::gameOf(Ref<Object> snapshot)
{
    auto answer = as<BlackjackProcessedObject>(snapshot);
    // A snapshot of another type gives null, which isMovePending() relies on when it looks at the
    // waiting one.
    return answer ? answer->gameData() : nullptr;
}

// A late answer must not take cards off the table again.
bool BlackjackRoomPm::takesSlot(Ref<CardTableGameData> arriving, Ref<CardTableGameData> waiting)
{
    auto latest = waiting ? waiting : currentGame();
    // Versions are compared only within one game. If version 5 is waiting, 4 is refused while 5
    // and 6 are taken; a state with another game id is taken whatever its version.
    return arriving->gameId != latest->gameId || arriving->version >= latest->version;
}

// The meaning of `value` depends on `ask`: a poll sends it as a whole number, a like and a change
// of bet level pass it on as it is, and the others ignore it.
Ref<OrvixRPCObject> BlackjackRoomPm::createRequest(Ask ask, double roomId, double gameId, double value)
{
    switch (ask) {
    case Ask::Poll: return make<BlackjackPollGameDataRequest>(roomId, gameId, toInt32(value));
    case Ask::Ack: return make<BlackjackAckGameRequest>(roomId, gameId);
    case Ask::Like: return make<BlackjackSendLikeRequest>(roomId, gameId, value);
    case Ask::BetLevel: return make<BlackjackChangeBetLevelRequest>(roomId, gameId, value);
    // Any kind of call without a case above becomes a request to leave the game, so a new Ask
    // value needs its own case.
    default: return make<BlackjackLeaveGameRequest>(roomId, gameId);
    }
}

// Lets aspect hooks stop a step of the cycle by returning true. The hook names are looked up as
// text, so renaming one cuts off the code that listens to it.
bool BlackjackRoomPm::isHalted(Hook hook, Ref<OrvixRPC> call)
{
    switch (hook) {
    case Hook::Queued: return notifyAspect<"BlackjackRoomPm.queuedGameData">();
    case Hook::HandingOver: return notifyAspect<"BlackjackRoomPm.processQueuedGameData">();
    case Hook::BeforeRecording: return notifyAspect<"BlackjackRoomPm.doRPC.start">(call);
    default: return false;
    }
}
