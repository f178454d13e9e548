/*
 * Keeps the player's lottery games in _games, and credits each prize once. The login and the
 * answer to a claim replace the list, whereas polls change it in place. Whenever finished games
 * may have arrived through the login, a single poll or a claim, storeWins() copies their prizes to
 * _wins, so onClaimed() doesn't need the game to be listed any more. Screens learn about changes
 * through the two signals, which are dispatched after the state has been updated.
 */
#include "pm/LotteryPm.h"

#include "data/app/ApplicationLoginResponse.h"
#include "data/lottery/LotteryGame.h"
#include "platform/log/Log.h"
#include "pm/CoinLedger.h"
#include "pm/KeyedCollection.h"
#include "rpc/OrvixRPC.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"
#include "ui/lottery/LotteryMainViewPopup.h"

using Games = List<Ref<LotteryGame>>;

static constinit Log logger(LotteryPm::record);
static constexpr const char* kFacade = "lotteryFacade";

void LotteryPm::onApplicationLoginResponse(Ref<ApplicationLoginResponseMessage> message)
{
    // The login response may come without lottery data. The list is replaced even then and never
    // becomes null, because isActive() and the lookups use it without a check.
    auto lottery = message->response()->lotteryData;
    _games = make<Games>(presentIn(lottery ? lottery->games : nullptr));
    storeWins();
}

Ref<LotteryGame> LotteryPm::getLotteryGameByDefinitionId(double lotteryDefinitionId) const
{
    return firstWith(_games, &LotteryGame::definitionId, lotteryDefinitionId);
}

Ref<LotteryGame> LotteryPm::getRunningGame(Text programName) const
{
    return firstIn(_games, [&](auto& game) { return game.isRunning() && game.programName == programName; });
}

Ref<Games> LotteryPm::getCompletedLotteryGames() const
{
    return allIn(_games, [](auto& game) { return game.hasResult(); });
}

void LotteryPm::setLotteryTickets(double lotteryDefinitionId, int playerTicketCount)
{
    auto game = getLotteryGameByDefinitionId(lotteryDefinitionId);
    // An unknown lottery changes nothing, and no signal is dispatched.
    if (!game)
        return;
    game->playerTicketCount = playerTicketCount;
    _gameUpdated->dispatch(game);
}

Ref<LotteryGame> LotteryPm::findGameToShow() const
{
    // A running game without this URL is passed over. If no other game qualifies, showMainPopup()
    // does nothing.
    return firstIn(_games, [](auto& game) { return game.isRunning() && game.hasMainPakUrl(); });
}

void LotteryPm::showMainPopup()
{
    if (auto game = findGameToShow())
        make<LotteryMainViewPopup>(game)->show();
}

// ---- The server ----

static void send(const Ref<OrvixRPC>& call, const Ref<Callable>& then, const Function<void()>& onFailure)
{
    // Both handlers are optional, and they have to be attached before call() sends the request.
    // The caller's callback comes in addition to the handler that the constructor of the call may
    // have got.
    if (then)
        call->addCallback(then);
    if (onFailure)
        call->onFailure(onFailure);
    call->call();
}

void LotteryPm::pollGameData(double gameId, Function<void(Ref<LotteryGame>)> onResult, Function<void()> onFailure)
{
    auto onAnswer = [this, gameId](Ref<LotteryGame> game) {
        // An answer without a game, or with another one, is refused before it can touch the list.
        // If game 7 was requested and game 8 arrives, this throws and _games stays as it was.
        if (!game || game->gameId != gameId)
            throw Error("It doesn't contain the lottery game " + Text::of(gameId));
        onGameData(game);
    };
    send(make<OrvixRPC>(
             kFacade, "pollGameData", make<LotteryGameDataRequest>(gameId), OrvixRPC::Callback{this, onAnswer}),
        onResult.toCallable(), onFailure);
}

void LotteryPm::onGameData(Ref<LotteryGame> game)
{
    replaceOrAppend(_games, game, &LotteryGame::gameId);
    storeWins();
    _gameUpdated->dispatch(game);
}

void LotteryPm::pollRunningGames(Function<void()> callback, Function<void()> onFailure)
{
    send(make<OrvixRPC>(kFacade, "pollRunningGames", nullptr, AnyFunction(this, &LotteryPm::onRunningGames)),
        callback.toCallable(), onFailure);
}

void LotteryPm::onRunningGames(Ref<ListBase> games)
{
    // Finished games leave the list here too, but their prizes stay in _wins, so a claim that is
    // still under way can be credited.
    _games->clear();
    _games->append(*listOf<LotteryGame>(games));
}

void LotteryPm::getTickets(
    double gameId, int offset, int length, Function<void(Ref<LotteryTicketsDataResponse>)> callback)
{
    send(make<OrvixRPC>(kFacade, "getTickets", make<LotteryTicketsDataRequest>(gameId, offset, length)),
        callback.toCallable(), nullptr);
}

void LotteryPm::claimLotteryGame(double gameId)
{
    // An id gets into this list only when the server has answered. Two quick claims can therefore
    // both be sent, and onClaimed() makes sure that only the first answer pays.
    if (_claimedIds->contains(gameId))
        return logger.debug("Lottery Game {0} was already claimed earlier, ignoring this rpc call", gameId);
    auto call = make<OrvixRPC>(
        kFacade, "claimLotteryGame", make<LotteryClaimGameRequest>(gameId), AnyFunction(this, &LotteryPm::onClaimed));
    call->ignoreErrors()->call();
}

void LotteryPm::storeWins()
{
    for (auto game : getCompletedLotteryGames())
        _wins->set(game->gameId, game->result->totalWin());
}

void LotteryPm::onClaimed(Ref<LotteryClaimGameResponse> response)
{
    // The prize comes from _wins and not from the response. With a stored win of 500 and two
    // answers for the same game, the first one credits 500, and the second one finds the id and
    // credits nothing.
    if (!_claimedIds->contains(response->gameId)) {
        _claimedIds->push(response->gameId);
        if (double win = _wins->get(response->gameId); win > 0)
            CoinLedger::credit(win, response);
    }
    _games = make<Games>(presentIn(response->games));
    storeWins();
    // Dispatched last, so that listeners already find the new list.
    _gameClaimed->dispatch(response);
}
