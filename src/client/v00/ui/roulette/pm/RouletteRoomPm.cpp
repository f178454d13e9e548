/*
 * Keeps the client's picture of one roulette table and drives it with a recurring call, the pulse.
 * A pulse sends an owed acknowledgement, changed bets or a plain poll, in this order of priority.
 * An answer with news replaces the snapshot and is dispatched, and the next pulse is normally
 * scheduled when that state has been shown. Bets go into the snapshot's player at once and reach
 * the server with a later pulse. The game's id, the status and the bet revision decide which
 * answers are outdated.
 */
#include "v00/ui/roulette/pm/RouletteRoomPm.h"

#include "OrvixEnvironment.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ListSearch.h"
#include "data/roulette/RouletteRequests.h"
#include "data/roulette/RouletteResponses.h"
#include "platform/clock/Clock.h"
#include "platform/log/Log.h"
#include "pm/CoinLedger.h"
#include "pm/LikesSentInterval.h"
#include "pm/UserPm.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "ui/application/ApplicationGameView.h"

static constinit Log logger(RouletteRoomPm::record);

static constexpr const char* kFacade = "rouletteFacade";
static constexpr const char* kBets = "rouletteFacade.updatePlayerBets";
static constexpr const char* kNotInGame = "###ROULETTE-PLAYER-NOT-IN-GAME###";
static constexpr int kPulseIntervalMs = 3000, kShortDelayMs = 50;

using Bets = List<Ref<RouletteBet>>;
using Status = RouletteGameStatus;

static double sumOf(const Ref<Bets>& bets)
{
    double sum = 0;
    for (auto& bet : presentIn(bets))
        sum += bet->betAmount;
    return sum;
}

static int likesIn(const Ref<RouletteGameData>& gameData) { return gameData->likes ? gameData->likes->size() : 0; }

static Ref<GenericData> about(const Ref<RouletteGameData>& game)
{
    return make<GenericData>()->add("roomId", game->roomId)->add("gameId", game->gameId);
}

// ---- Coming and going ----

void RouletteRoomPm::onRoomLoginResponse(Ref<RouletteRoomLoginResponse> response)
{
    if (!response->gameData())
        throw Error("The login to a roulette room came without \"gameData\"");
    signals->roomFullyInitialized()->addOnce(this, &RouletteRoomPm::onRoomFullyInitialized);
    // A level that was reached unseen is celebrated after the first game.
    noteLevelBeforeGame();
    takeLogin(response);
}

void RouletteRoomPm::takeLogin(Ref<RouletteRoomLoginResponse> response)
{
    takeBetLevel(response->betAmounts, response->betLevelId);
    _maxTotalBetInGame = response->maxTotalBetInGame;
    _snapshot = response;
    // Continues the server's count. After a login with revision 7, the first update goes out as 8.
    _betRevision = response->betRevision;
    _previousWinningNumbers = response->previousWinningNumbers;
    _status = response->gameData()->gameStatus;
    _completeBetReason = nullptr;
    _likesCount = likesIn(response->gameData());
    _lastPulseTime.reset();
}

// Announces the status that takeLogin() stored silently, and starts the chain of pulses. No pulse
// has been sent yet, so the first one comes after 50 ms.
void RouletteRoomPm::onRoomFullyInitialized()
{
    signals->gameStatusChanged()->dispatchInTurns(_status);
    scheduleNextPollOrBet();
}

void RouletteRoomPm::leaveCurrentGame()
{
    auto game = currentGameData();
    if (!game)
        return;
    // No later update will carry these stakes, so they are returned before the seat is given up.
    CoinLedger::takeBackUnsentStakes(kBets);
    auto call = createCall("leaveGame", make<RouletteLeaveGameRequest>(game->roomId, game->gameId));
    // What became of the chips that are left on the table, only the server knows.
    if (totalBet() > 0 && ApplicationGameView::currentView() == ApplicationGameView::BackToLobby) {
        // The balance is requested whether the call succeeds or fails, but only for a player who
        // returns to the lobby with chips on the table.
        Function<void()> askForBalance{_userPm, &UserPm::updateUserBalanceFromServer};
        call->addCallback({_userPm, &UserPm::updateUserBalanceFromServer})->onFailure(askForBalance);
    }
    // A player who has lost the seat has been told.
    call->onError([](Ref<OrvixRPCError> error) { return error->errorCode == kNotInGame; })->call();
}

void RouletteRoomPm::destroy()
{
    // If another model has already taken over the pointer, it must stay.
    if (instance == this)
        instance = nullptr;
    TablePm::destroy();
}

Ref<RouletteGameData> RouletteRoomPm::currentGameData() const { return _snapshot ? _snapshot->gameData() : nullptr; }

// The player belongs to the current snapshot, so the result must not be kept beyond the next
// answer.
Ref<RouletteGamePlayerData> RouletteRoomPm::appUser() const
{
    return _snapshot ? _snapshot->gameData()->getAppUser() : nullptr;
}

// The status is stored before the listeners run, so isBetPlacingAllowed() already gives them the
// new answer.
void RouletteRoomPm::setStatus(Ref<Status> status) { signals->gameStatusChanged()->dispatchInTurns(_status = status); }

// ---- Bets ----

bool RouletteRoomPm::isBetPlacingAllowed() const
{
    // A reason for completing the bets blocks further ones until takeLogin() or the start of a new
    // game clears it.
    return _status == Status::Playing && !_completeBetReason && isSeated() && appUser();
}

Ref<BetRejectReason> RouletteRoomPm::isBetPossible(double amount) const
{
    if (amount > _userPm->userBalanceModel())
        return BetRejectReason::InsufficientFunds;
    // The total includes bets that haven't been sent. With a maximum of 100 and 80 on the table,
    // 20 more is possible and 21 is not.
    if (totalBet() + amount > _maxTotalBetInGame)
        return BetRejectReason::MaxTotalBetInGame;
    return nullptr;
}

double RouletteRoomPm::addBet(Text betGroup, double amount)
{
    if (isBetPossible(amount))
        throw Error("Bet not allowed");
    // First what can fail: a bet that is refused costs nothing.
    auto bet = appUser()->getBet(betGroup);
    if (bet)
        bet->addBetAmount(amount);
    else
        bet = appUser()->addNewBet(betGroup, amount);
    // Bets that are placed before the next pulse go out together in one update.
    _haveBetsChanged = true;
    deductPlayerBalance(amount);
    signals->totalBetChanged()->dispatchInTurns();
    return bet->betAmount;
}

void RouletteRoomPm::deductPlayerBalance(double amount) { CoinLedger::stake(amount, kBets); }
bool RouletteRoomPm::hasBets(Text betGroup) const { return appUser() && appUser()->getBet(betGroup); }
double RouletteRoomPm::totalBet() const { return appUser() ? sumOf(appUser()->bets) : 0; }
double RouletteRoomPm::getLastGameTotalBet() const { return sumOf(_lastGameBets); }

// The whole sum should be possible beforehand: addBet() throws at the first bet that doesn't fit,
// and the ones before it stay placed.
void RouletteRoomPm::repeatBets()
{
    for (auto& bet : presentIn(_lastGameBets))
        addBet(bet->betGroup, bet->betAmount);
    signals->gameBetsRepeated()->dispatch();
}

void RouletteRoomPm::requestCompleteBets(Ref<RouletteCompleteBetReason> reason)
{
    _completeBetReason = reason;
    // Makes the next update carry the reason even if no chip has been placed since the last one. A
    // pulse that is already scheduled isn't moved; clearing the time shortens the delay of the
    // next one to be scheduled.
    _haveBetsChanged = true;
    _lastPulseTime.reset();
    signals->noMoreBetsPlease()->dispatchInTurns(reason);
}

// ---- The pulse ----

void RouletteRoomPm::scheduleNextPollOrBet()
{
    // With the last pulse at 10000 and the time now 11200, 1800 ms are left. At 13500 the result
    // is -500, so the short delay of 50 ms applies.
    double left = _lastPulseTime ? *_lastPulseTime + kPulseIntervalMs - Clock::the().uptime() : 0;
    schedulePulse(left >= 1 ? toInt32(left) : kShortDelayMs);
}

void RouletteRoomPm::pulse()
{
    // The interval runs from the start of the call, so the time for the answer and the animations
    // counts towards it.
    _lastPulseTime = Clock::the().uptime();
    auto game = currentGameData();
    // During a change of the bet level the pulse only reschedules itself. The mark for changed
    // bets is cleared as the update goes out, so that a bet placed during the call sets it again
    // for the next one.
    if (isChangingBetLevel())
        scheduleNextPollOrBet();
    else if (_isAckDue)
        sendAck();
    else if (std::exchange(_haveBetsChanged, false))
        sendBets();
    else
        sendOnPulse(createCall("pollGameData", make<RoulettePollGameDataRequest>(game->roomId, game->gameId),
            {this, &RouletteRoomPm::processGameData}));
}

void RouletteRoomPm::sendBets()
{
    auto game = currentGameData();
    // The whole list is sent, not the difference, so a later update makes up for one that was
    // lost.
    auto bets = appUser()->bets ? appUser()->bets : make<Bets>();
    auto request =
        make<RouletteUpdateBetsRequest>(game->roomId, game->gameId, bets, ++_betRevision, _completeBetReason);
    sendOnPulse(createCall("updatePlayerBets", request, {this, &RouletteRoomPm::onBetsAnswered}),
        {this, [this, gameId = game->gameId] {
             // The bets are sent again only while the same game still takes them. The "|=" keeps
             // the mark of a bet that was placed during the failed call.
             _haveBetsChanged |= _status == Status::Playing && currentGameData()->gameId == gameId;
             _haveBetsFailed = true;
         }});
}

void RouletteRoomPm::onBetsAnswered(Ref<RouletteUpdateBetsResponse> response, Ref<RouletteUpdateBetsRequest> request)
{
    // The balance that was told after the failure may lack their stakes.
    if (std::exchange(_haveBetsFailed, false))
        CoinLedger::askServer();
    if (auto game = response->gameData()) {
        // Unless the update succeeded, processGameData() lets the server's bets replace the local
        // ones.
        game->appUserReset = response->betStatus != RouletteBetStatus::Succeed;
        // With the count at 9, a game with revision 8 lacks the latest bets and is dropped.
        if (game->betRevision != _betRevision) {
            logger.info("Ignoring roulette response with revision {0}, waiting for revision {1}", game->betRevision,
                _betRevision);
            // Without a newer update there is no answer to wait for.
            if (request->betRevision == _betRevision)
                scheduleNextPollOrBet();
            return;
        }
    }
    processGameData(response);
}

// The status Pending lets isNews() accept the next game while the finished one is still in the
// snapshot. This must wait until the result has been shown, because the bets are cleared here.
void RouletteRoomPm::ackGame()
{
    noteLevelBeforeGame();
    setStatus(Status::Pending);
    if (auto player = appUser())
        player->clearBets();
    signals->totalBetChanged()->dispatchInTurns();
    sendAck();
}

void RouletteRoomPm::sendAck()
{
    // While the bet level changes, the acknowledgement stays owed, and pulse() comes back here.
    _isAckDue = isChangingBetLevel();
    if (_isAckDue)
        return scheduleNextPollOrBet();
    auto game = currentGameData();
    sendOnPulse(createCall("ackGame", make<RouletteAckGameRequest>(game->roomId, game->gameId),
                    {this, &RouletteRoomPm::onAckAnswered}),
        {this, [this, gameId = game->gameId] { _isAckDue = currentGameData()->gameId == gameId; }});
}

void RouletteRoomPm::onAckAnswered(Ref<RouletteAckGameResponse> response)
{
    auto game = response->gameData();
    if (!game || !isNews(game)) {
        // An answer without the next game isn't an error. The acknowledgement is repeated only
        // while the finished game is still the current one and the status is Pending.
        _isAckDue = !isNews(currentGameData()) && _status == Status::Pending;
        scheduleNextPollOrBet();
        return;
    }
    // Likes that the next game already contains count as shown.
    _likesCount = likesIn(game);
    processGameData(response);
}

// ---- Snapshots ----

bool RouletteRoomPm::isNews(Ref<RouletteGameData> gameData) const
{
    // The next game waits until the result that is being shown has been acknowledged.
    return !isOver(gameData->gameId) && !(_status == Status::Completed && isOver(currentGameData()->gameId));
}

void RouletteRoomPm::processGameData(Ref<RouletteProcessedObject> answer)
{
    auto game = answer->gameData();
    // A game that isn't news is dropped here without a new pulse; after a result, ackGame()
    // continues the chain. A missing game passes, so that it is logged below and polling goes on.
    if (!isSeated() || notifyAspect<"RouletteRoomPm.processGameData">(game) || (game && !isNews(game)))
        return;
    if (game && !game->getAppUser()) {
        // While the bet level changes, the player may already sit at the other table.
        isChangingBetLevel() ? scheduleNextPollOrBet() : loseSeat();
        return;
    }
    if (!game || !game->gameStatus) {
        logger.error(game ? "Unknown RouletteGameStatus - null" : "A roulette answer came without \"gameData\"");
        scheduleNextPollOrBet();
        return;
    }

    _isAckDue = false;
    // With the status Pending, even the same id counts as a new game, which onBetLevelChanged()
    // relies on. A game that is itself pending changes nothing yet: its first other state is then
    // the new one.
    bool isNewGame = _status == Status::Pending || game->gameId != currentGameData()->gameId;
    if (isNewGame && game->gameStatus != Status::Pending) {
        game->appUserReset = true;
        _completeBetReason = nullptr;
    }
    // Within a running game, the local bets are carried over into the new state, because the
    // server may not know the latest ones yet.
    if (game->gameStatus == Status::Completed)
        noteCompletedGame(game);
    else if (game->gameStatus == Status::Playing && !game->appUserReset && appUser())
        game->getAppUser()->updateBets(appUser()->bets);
    // The snapshot is replaced only now, because the steps above compare with the previous one and
    // read its bets.
    _snapshot = answer;
    // The table shows the server's bets from now on.
    if (game->appUserReset)
        CoinLedger::takeBackUnsentStakes(kBets);

    if (game->gameStatus != _status)
        setStatus(game->gameStatus);
    // A pending game isn't dispatched, so nobody would schedule the next pulse after showing it.
    if (game->gameStatus == Status::Pending)
        scheduleNextPollOrBet();
    else
        signals->gameDataArrived()->dispatchInTurns(answer);
}

void RouletteRoomPm::noteCompletedGame(Ref<RouletteGameData> gameData)
{
    gameData->appUserReset = true;
    // What was not sent for this game must not close the bets of the next.
    _haveBetsChanged = false;
    auto player = gameData->getAppUser();
    // The bets get a list of their own, because ackGame() clears the player's bets and
    // repeatBets() needs them afterwards.
    _lastGameBets = make<Bets>(presentIn(player->bets));
    completeGame(gameData->gameId, player);
}

// ---- Other calls ----

void RouletteRoomPm::changeBetLevel(double betLevelId)
{
    if (isChangingBetLevel())
        return;
    auto game = currentGameData();
    send(createCall("changeBetLevel", make<RouletteChangeBetLevelRequest>(game->roomId, game->gameId, betLevelId),
        {this, &RouletteRoomPm::onBetLevelChanged}));
}

void RouletteRoomPm::onBetLevelChanged(Ref<RouletteRoomLoginResponse> response)
{
    if (!response->gameData()) {
        logger.error("The change of the bet level came without \"gameData\"");
        return;
    }
    endCalls();
    // So that the game goes on even if one of the next steps fails.
    schedulePulse(kPulseIntervalMs);
    // Unsent bets and an owed acknowledgement belong to the table that the player has left.
    _haveBetsChanged = _isAckDue = false;
    _lastGameBets = nullptr;
    // A result that was being shown is cut short, and with it its payout.
    if (response->user)
        _userPm->updateUserData(
            response->user->score, CoinLedger::balanceAfter(response->user->balance, response->user), true, true);
    noteLevelBeforeGame();
    takeLogin(response);
    signals->betLevelChanged()->dispatchInTurns();
    _lastPulseTime = Clock::the().uptime();
    scheduleNextPollOrBet();
    // takeLogin() has already stored this game and its status. Going back to Pending makes
    // processGameData() treat it as new, so that it is announced and shown.
    _status = Status::Pending;
    processGameData(response);
}

void RouletteRoomPm::sendLike(double userId)
{
    if (isChangingBetLevel())
        return;
    auto game = currentGameData();
    // A like goes out beside the pulse and isn't repeated by a later one.
    send(createCall("sendLike", make<RouletteSendLikeRequest>(game->roomId, game->gameId, userId),
        {this, &RouletteRoomPm::processGameData}));
    LikesSentInterval::markLikeSent(userId);
}

void RouletteRoomPm::hurryUpGame()
{
    // Once the server has answered, the next pulse to be scheduled takes the short delay and soon
    // fetches the result of the hurry.
    if (!isChangingBetLevel())
        send(createCall("hurryUpGame", about(currentGameData()), {this, [this] { _lastPulseTime.reset(); }}));
}

void RouletteRoomPm::setOverrideWinningNumber(int winningNumber)
{
    if (OrvixEnvironment::isNotInProduction())
        send(createCall("overrideWinningNumber", about(currentGameData())->add("winningNumber", winningNumber)));
}

Ref<OrvixRPC> RouletteRoomPm::createCall(Text method, Ref<OrvixRPCObject> request, OrvixRPC::Callback callback)
{
    return make<OrvixRPC>(kFacade, method, request, callback);
}

void RouletteRoomPm::send(Ref<OrvixRPC> call)
{
    _rpcCall->dispatchInTurns();
    track(call);
    call->call();
}

void RouletteRoomPm::sendOnPulse(Ref<OrvixRPC> call, Function<void()> beforeNextTry)
{
    auto onError = [this, beforeNextTry](Ref<OrvixRPCError> error) {
        onPulseFailed(error->errorCode, beforeNextTry);
        return true;
    };
    // A cancelled call is handled like a failed one, otherwise the chain of pulses would end with
    // it.
    send(call->onError({this, onError})->onCancel({this, &RouletteRoomPm::onPulseFailed, Text(), beforeNextTry}));
}

void RouletteRoomPm::onPulseFailed(Text errorCode, Function<void()> beforeNextTry)
{
    // During a change of the bet level, this error doesn't mean a lost seat, so the call is tried
    // again.
    if (errorCode == kNotInGame && !isChangingBetLevel()) {
        logger.error("Player was KICKED OUT of room, showing popup");
        loseSeat();
        return;
    }
    logger.error("Could not make the call to the server, trying again");
    // This must come before the scheduling, because it restores the marks by which pulse() chooses
    // the next call.
    if (beforeNextTry)
        beforeNextTry();
    scheduleNextPollOrBet();
}
