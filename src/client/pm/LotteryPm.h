#pragma once

#include "runtime/Runtime.h"

class ApplicationLoginResponseMessage;
class LotteryClaimGameResponse;
class LotteryGame;
class LotteryTicketsDataResponse;

// The player's lottery games: those that are running, and those with a result that the player hasn't claimed yet. The
// server is only asked when a screen needs it. The functions return null if there is no such game.
class LotteryPm : public Object {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<LotteryPm> instance;

    PROPERTY Ref<List<Ref<LotteryGame>>> games() const { return _games; }
    bool isActive() const { return !_games->isEmpty(); }
    Ref<LotteryGame> getLotteryGameByDefinitionId(double lotteryDefinitionId) const;
    // Returns the running game with this program name. If the name is null, only a game without a name is found.
    Ref<LotteryGame> getRunningGame(Text programName = nullptr) const;
    bool hasCompletedLotteryGames() const { return !getCompletedLotteryGames()->isEmpty(); }
    Ref<List<Ref<LotteryGame>>> getCompletedLotteryGames() const;

    // Sets how many tickets the player has for the first game of this lottery.
    void setLotteryTickets(double lotteryDefinitionId, int playerTicketCount);
    // Shows the popup of the running game. The lottery button in the lobby calls this.
    void showMainPopup();
    // Returns the game that showMainPopup() shows, or null if none is running.
    Ref<LotteryGame> findGameToShow() const;

    // ---- Calls to the server. The player sees a failure, unless the caller handles it ----
    void pollGameData(
        double gameId, Function<void(Ref<LotteryGame>)> onResult = nullptr, Function<void()> onFailure = nullptr);
    // Asks the server for the running games, which replace all games in the list. The list object stays the same.
    void pollRunningGames(Function<void()> callback, Function<void()> onFailure = nullptr);
    void getTickets(double gameId, int offset, int length, Function<void(Ref<LotteryTicketsDataResponse>)> callback);
    // Claims the prize and adds it to the balance, once for each game. If the call fails, the player sees no error, and
    // the next login lists the game again.
    void claimLotteryGame(double gameId);

    PROPERTY Ref<Signal<Ref<LotteryGame>>> gameUpdated() const { return _gameUpdated; }
    PROPERTY Ref<Signal<Ref<LotteryClaimGameResponse>>> gameClaimed() const { return _gameClaimed; }

    HANDLES void onApplicationLoginResponse(Ref<ApplicationLoginResponseMessage> message);

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext() { instance = nullptr; }
    void onGameData(Ref<LotteryGame> game);
    void onRunningGames(Ref<ListBase> games);
    void onClaimed(Ref<LotteryClaimGameResponse> response);
    void storeWins();

    Ref<List<Ref<LotteryGame>>> _games = make<List<Ref<LotteryGame>>>();
    // The prize of each game, by its id. A game can leave the list while its popup is still open.
    const Ref<Map<double, double>> _wins = make<Map<double, double>>();
    const Ref<List<double>> _claimedIds = make<List<double>>();
    const Ref<Signal<Ref<LotteryGame>>> _gameUpdated = make<Signal<Ref<LotteryGame>>>();
    const Ref<Signal<Ref<LotteryClaimGameResponse>>> _gameClaimed = make<Signal<Ref<LotteryClaimGameResponse>>>();
};
