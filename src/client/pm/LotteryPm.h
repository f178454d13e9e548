#pragma once

#include "runtime/Runtime.h"

class ApplicationLoginResponseMessage;
class LotteryClaimGameResponse;
class LotteryGame;
class LotteryTicketsDataResponse;

// The player's lottery games: those that run, and those that are drawn and not claimed yet. It asks the server only
// when a screen tells it to. What is not found is null.
class LotteryPm : public Object {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<LotteryPm> instance;

    PROPERTY Ref<List<Ref<LotteryGame>>> games() const { return _games; }
    bool isActive() const { return !_games->isEmpty(); }
    Ref<LotteryGame> getLotteryGameByDefinitionId(double lotteryDefinitionId) const;
    // No name finds only a game without one.
    Ref<LotteryGame> getRunningGame(Text programName = nullptr) const;
    bool hasCompletedLotteryGames() const { return !getCompletedLotteryGames()->isEmpty(); }
    Ref<List<Ref<LotteryGame>>> getCompletedLotteryGames() const;

    // Of the first game of that lottery.
    void setLotteryTickets(double lotteryDefinitionId, int playerTicketCount);
    // Of the game that is on; the lobby's lottery button asks for it.
    void showMainPopup();
    // The game of that popup; null when none runs.
    Ref<LotteryGame> findGameToShow() const;

    // ---- The server. A failure is shown to the player, unless the caller takes it in hand ----
    void pollGameData(
        double gameId, Function<void(Ref<LotteryGame>)> onResult = nullptr, Function<void()> onFailure = nullptr);
    // They take the place of all games, in the same list.
    void pollRunningGames(Function<void()> callback, Function<void()> onFailure = nullptr);
    void getTickets(double gameId, int offset, int length, Function<void(Ref<LotteryTicketsDataResponse>)> callback);
    // Its win is added to the balance with the first answer. After a failure, which is not shown, the game comes
    // again with the next login.
    void claimLotteryGame(double gameId);

    PROPERTY Ref<Signal<Ref<LotteryGame>>> gameUpdated() const { return _gameUpdated; }
    PROPERTY Ref<Signal<Ref<LotteryClaimGameResponse>>> gameClaimed() const { return _gameClaimed; }

    HANDLES void onApplicationLoginResponse(Ref<ApplicationLoginResponseMessage> message);

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext();
    void onGameData(Ref<LotteryGame> game);
    void onRunningGames(Ref<ListBase> games);
    void onClaimed(Ref<LotteryClaimGameResponse> response);
    void noteWins();

    Ref<List<Ref<LotteryGame>>> _games = make<List<Ref<LotteryGame>>>();
    // By game id. A drawn game can leave the list while its popup is still open.
    const Ref<Map<double, double>> _wins = make<Map<double, double>>();
    const Ref<List<double>> _claimedIds = make<List<double>>();
    const Ref<Signal<Ref<LotteryGame>>> _gameUpdated = make<Signal<Ref<LotteryGame>>>();
    const Ref<Signal<Ref<LotteryClaimGameResponse>>> _gameClaimed = make<Signal<Ref<LotteryClaimGameResponse>>>();
};
