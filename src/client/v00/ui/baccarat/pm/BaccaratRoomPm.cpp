/*
 * Keeps the player's own bets on the table and reconciles them with the game data that the server
 * sends. Placing or replacing bets changes the balance at once, marks the list as unsent and
 * signals the views; sendBets() later sends the whole list under a new revision. A refusal or the
 * end of a game swaps the local list for the server's. A login has to come first, because it
 * creates the list that the bet methods work on.
 */
#include "v00/ui/baccarat/pm/BaccaratRoomPm.h"

#include "common/utils/AspectHooks.h"
#include "common/utils/ListSearch.h"
#include "data/baccarat/BaccaratRequests.h"
#include "data/lobby/TableRooms.h"
#include "platform/log/Log.h"
#include "pm/UserPm.h"
#include "v00/ui/baccarat/BaccaratGameLog.h"
#include "v00/ui/baccarat/BaccaratRoomSignals.h"

// Takes the function itself, not its result, so that constinit can set up the logger before any
// dynamic initialisation runs.
static constinit Log logger(BaccaratRoomPm::record);

void BaccaratRoomPm::destroy()
{
    // Cleared first, so that code running during the base class's teardown already finds no table.
    instance = nullptr;
    CardTablePm::destroy();
}

void BaccaratRoomPm::onRoomLoginResponse(Ref<BaccaratRoomLoginResponse> response)
{
    // takeLogin() reads the player's own seat from this data, so the check has to come before it.
    requireSeat(response->gameData());
    signals->roomFullyInitialized()->addOnce(this, &BaccaratRoomPm::start);
    takeLogin(response);
    noteLevelBeforeGame();
}

// Shared by the first login and a change of bet level. Both begin with an empty bet list, because
// onNextGame() replaces it.
void BaccaratRoomPm::takeLogin(Ref<BaccaratRoomLoginResponse> response)
{
    takeOver(response, response->betAmounts, response->playerActionMaxDuration, response->betLevelId,
        response->gameData()->getAppUser()->actionRevision);
    onNextGame(response->gameData());
    if (response->user)
        UserPm::instance->updateBasicUser(response->user);
}

void BaccaratRoomPm::start()
{
    signals->initGameProperties()->dispatch();
    CardTablePm::start();
}

void BaccaratRoomPm::onBetLevelResponse(Value answer)
{
    auto response = answer.as<BaccaratRoomLoginResponse>();
    // If this returns false, the bets stay as they are and no signal is sent.
    if (!restartWith(response))
        return;
    takeLogin(response);
    signals->betLevelChanged()->dispatchInTurns(response);
    processOrQueueGameData(response);
}

// ---- Bets ----

void BaccaratRoomPm::requestAddBet(Text groupName, double bet)
{
    note("Requesting to add bet on group " + groupName + " - " + bet + " coins");
    deductPlayerBalance(bet);
    // A second bet on a group raises the entry that is there: 10 and then 20 on "Tie" give one
    // entry of 30.
    if (auto placed = BaccaratBet::findBet(_appUserBets, groupName))
        placed->addBetAmount(bet);
    else
        _appUserBets->push(make<BaccaratBet>(groupName, bet));
    markBetsChanged();
}

void BaccaratRoomPm::requestSetBet(Ref<List<Ref<BaccaratBet>>> appUserBets)
{
    note("Requesting to set bet from bets");
    double before = getAppUserTotalBet();
    _appUserBets = appUserBets ? appUserBets : make<List<Ref<BaccaratBet>>>();
    // Only the difference is charged. Going from 100 to 250 deducts 150, and going from 100 to 40
    // deducts -60, which gives 60 back.
    deductPlayerBalance(getAppUserTotalBet() - before);
    markBetsChanged();
}

void BaccaratRoomPm::markBetsChanged()
{
    _serverNeedsGameBetUpdate = true;
    announceBets();
}

void BaccaratRoomPm::announceBets()
{
    signals->betPlaced()->dispatchInTurns();
    signals->totalBetChanged()->dispatchInTurns(getAppUserTotalBet());
}

void BaccaratRoomPm::sendBets()
{
    auto game = currentGame();
    // Cleared before the call, so a bet placed while the answer is under way sets it again and
    // onSetBetResponse() can tell that the request is outdated.
    _serverNeedsGameBetUpdate = false;
    _betRevision = takeRevision();
    // The request gets a copy, because requestAddBet() changes the entries of the live list in
    // place.
    send("requestSetBet",
        make<BaccaratSetBetRequest>(game->roomId, game->gameId, BaccaratBet::cloneList(_appUserBets), _betRevision),
        {this, &BaccaratRoomPm::onSetBetResponse});
}

void BaccaratRoomPm::onSetBetResponse(Ref<BaccaratSetBetResponse> response, Ref<BaccaratSetBetRequest> request)
{
    note("Processing Set Bet Response: " + Value(response->betStatus).toText());
    auto game = response->gameData();
    // A refusal counts only for the newest wish. If revision 5 is refused after revision 6 was
    // sent, or while newer bets are waiting to be sent, the local bets stay.
    bool isLastWish = request->actionRevision == _betRevision && !_serverNeedsGameBetUpdate;
    if (response->betStatus != BaccaratBetStatus::Succeed && isLastWish && isPresentState(game)) {
        // Falls back to the bets and the balance that the server knows. The copy keeps later bets
        // out of the game data.
        _appUserBets = BaccaratBet::cloneList(game->getAppUser()->bets);
        takeServerBalance(game);
        announceBets();
    }
    // The game data is passed on whatever the bet status was.
    processOrQueueGameData(response);
}

// Makes the server's final bets the local ones. With 150 placed here and 100 in the completed
// game, the surplus of 50 goes back to the balance.
void BaccaratRoomPm::onGameCompleted()
{
    auto played = make<List<Ref<BaccaratBet>>>();
    for (auto& bet : presentIn(currentGameData()->getAppUser()->bets))
        played->push(make<BaccaratBet>(bet->betGroup, bet->betAmount));
    // A game without bets leaves the older list in place, so it can still be repeated.
    if (!played->isEmpty())
        _previousGameBets = played;

    // Bets that were placed or cleared too late for the server haven't changed the game.
    double surplus = getAppUserTotalBet() - BaccaratBet::getTotalBet(played);
    // A separate copy, so that changes to the current bets don't alter the remembered ones.
    _appUserBets = BaccaratBet::cloneList(played);
    // Whatever wasn't sent by now belongs to a finished game and must not be sent for the next
    // one.
    _serverNeedsGameBetUpdate = false;
    if (surplus != 0)
        takeBackBets(surplus);
}

void BaccaratRoomPm::onNextGame(Ref<CardTableGameData> game)
{
    _appUserBets = make<List<Ref<BaccaratBet>>>();
    // Likes that are already in the data when a game is taken over count as shown, so they aren't
    // played again.
    likesCount = int(presentIn(as<BaccaratGameData>(game)->likes).size());
}

double BaccaratRoomPm::getAppUserTotalBet() const { return BaccaratBet::getTotalBet(_appUserBets); }

double BaccaratRoomPm::getAppUserGroupBet(Text groupName) const
{
    return BaccaratBet::getTotalBet(allIn(_appUserBets, [&](auto& bet) { return bet.betGroup == groupName; }));
}

double BaccaratRoomPm::getPlayersGroupBet(Text groupName)
{
    double sum = 0;
    // Own bets come from the local list and the others from the game data. With 50 placed here, 20
    // known to the server and 30 from another player, the sum is 80.
    for (auto& player : presentIn(currentGameData()->players))
        sum += player->isAppUser() ? getAppUserGroupBet(groupName) : player->getBetAmount(groupName);
    return sum;
}

// ---- What it knows ----

Ref<BaccaratProcessedObject> BaccaratRoomPm::currentProcessedObject() const
{
    return as<BaccaratProcessedObject>(_currentProcessedObject);
}

Ref<BaccaratGameData> BaccaratRoomPm::currentGameData() { return as<BaccaratGameData>(currentGame()); }
Ref<BaccaratGameData> BaccaratRoomPm::queuedGameData() { return as<BaccaratGameData>(gameOf(_queuedProcessedObject)); }

Ref<BaccaratRoomBetLevel> BaccaratRoomPm::betLevel() const
{
    auto room = as<BaccaratRoom>(_room);
    return room ? room->getBetLevel(betLevelId()) : nullptr;
}

Ref<RoomBetLevel> BaccaratRoomPm::roomBetLevel() { return betLevel(); }

// ---- Its share in the cycle ----

Ref<TableSignals> BaccaratRoomPm::tableSignals() { return signals; }
Log& BaccaratRoomPm::log() { return logger; }
void BaccaratRoomPm::note(Text line) { _gameLog->debug(line); }
void BaccaratRoomPm::announceStatus() { signals->gameStatusChanged()->dispatchInTurns(currentGameData()->gameStatus); }
void BaccaratRoomPm::announceSnapshot() { signals->gameDataArrived()->dispatchInTurns(currentProcessedObject()); }

Ref<CardTableGameData> BaccaratRoomPm::gameOf(Ref<Object> snapshot)
{
    auto answer = as<BaccaratProcessedObject>(snapshot);
    return answer ? answer->gameData() : nullptr;
}

bool BaccaratRoomPm::takesSlot(Ref<CardTableGameData> arriving, Ref<CardTableGameData> waiting)
{
    if (!waiting) {
        note(Text("No gameData in queue, putting first one ") + arriving->version);
        return true;
    }
    // Equal versions replace the waiting data: 7 replaces 7, but 6 is dropped.
    bool isOlder = arriving->version < waiting->version;
    note(Text("Game data ") + arriving->version
        + (isOlder ? " won't be queued as its version lower than current queued data "
                   : " will replace current queued data ")
        + waiting->version);
    return !isOlder;
}

Ref<OrvixRPCObject> BaccaratRoomPm::createRequest(Ask ask, double roomId, double gameId, double value)
{
    switch (ask) {
    // Only the poll request narrows the value to a 32-bit integer; the like and the bet level pass
    // it on as a double.
    case Ask::Poll: return make<BaccaratPollGameDataRequest>(roomId, gameId, toInt32(value));
    case Ask::Ack: return make<BaccaratAckGameRequest>(roomId, gameId);
    case Ask::Like: return make<BaccaratSendLikeRequest>(roomId, gameId, value);
    case Ask::BetLevel: return make<BaccaratChangeBetLevelRequest>(roomId, gameId, value);
    default: return make<BaccaratLeaveGameRequest>(roomId, gameId);
    }
}

bool BaccaratRoomPm::isHalted(Hook hook, Ref<OrvixRPC>)
{
    // Only these two hooks can halt anything here; the others go on without asking.
    switch (hook) {
    case Hook::HandingOver: return notifyAspect<"BaccaratRoomPm.processQueuedGameData">();
    case Hook::BeforeSending: return notifyAspect<"BaccaratRoomPm.doRPC">();
    default: return false;
    }
}
