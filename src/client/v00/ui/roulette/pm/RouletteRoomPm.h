#pragma once

#include "v00/ui/roulette/RouletteRoomSignals.h"
#include "v00/ui/table/TablePm.h"

class RouletteAckGameResponse;
class RouletteBet;
class RouletteGamePlayerData;
class RouletteRoomLoginResponse;
class RouletteUpdateBetsRequest;
class RouletteUpdateBetsResponse;
class UserPm;

class BetRejectReason : public Enum {
    CLASS()
public:
    static Constant<BetRejectReason> InsufficientFunds, MaxTotalBetInGame;
};

// The model of a roulette table at which the player has a seat. Each response of the server goes to the
// RouletteResultHandler. When that has shown it, it calls scheduleNextPollOrBet(), or ackGame() after a completed game.
// The next regular call to the server is named a pulse. After a failed call, it is scheduled automatically.
class RouletteRoomPm : public TablePm {
    CLASS()
public:
    // The current room's instance, or null outside a roulette room.
    static inline Ref<RouletteRoomPm> instance;

    INJECT Ref<RouletteRoomSignals> signals;

    void init() override { instance = this; }
    void destroy() override;
    // Takes the game from the response to the room's login, before UserPm gets the response. Throws an error if it
    // contains no game, which makes the login fail.
    HANDLES_IN_ORDER(0) void onRoomLoginResponse(Ref<RouletteRoomLoginResponse> response);

    // ---- The table ----
    // The current game. Its list of the player's bets includes those that haven't been sent yet.
    PROPERTY Ref<RouletteGameData> currentGameData() const;
    PROPERTY Ref<RouletteGameStatus> gameStatus() const { return _status; }
    PROPERTY double maxTotalBetInGame() const { return _maxTotalBetInGame; }
    // The winning numbers of earlier games, up to the login or the last change of the bet level.
    PROPERTY Ref<List<int>> previousWinningNumbers() const { return _previousWinningNumbers; }
    // How many of the likes that players have sent each other in this game have already been shown.
    PROPERTY int likesCount() const { return _likesCount; }
    PROPERTY void setLikesCount(int count) { _likesCount = count; }

    // ---- Bets ----
    // Returns whether the player can bet now. Controls must check this before they offer a bet, because addBet()
    // doesn't.
    bool isBetPlacingAllowed() const;
    // Returns the reason why the bet would be refused, or null if it is possible.
    Ref<BetRejectReason> isBetPossible(double amount) const;
    // Adds the amount to the player's bet on a bet group, such as "Red", and returns the whole bet on this group.
    // Throws an error if the bet isn't possible.
    double addBet(Text betGroup, double amount);
    bool hasBets(Text betGroup) const;
    PROPERTY double totalBet() const;
    double getLastGameTotalBet() const;
    void repeatBets();
    void requestCompleteBets(Ref<RouletteCompleteBetReason> reason);
    void deductPlayerBalance(double amount);

    // ---- Called when a state of the game has been shown ----
    void scheduleNextPollOrBet();
    void ackGame();
    bool isLevelAdvancedOnCompletedGame() const { return levelNumberBeforeGame != levelNumberAfterGame; }

    // ---- Other calls ----
    void changeBetLevel(double betLevelId) override;
    void sendLike(double userId);
    void hurryUpGame();
    // Lets test players choose the next winning number. Does nothing in production.
    void setOverrideWinningNumber(int winningNumber);
    void leaveCurrentGame() override;
    // Dispatched before every remote call except the one that leaves the game.
    PROPERTY Ref<Signal<>> rpcCall() const { return _rpcCall; }
    Ref<TableSignals> tableSignals() override { return signals; }

private:
    Ref<RouletteGamePlayerData> appUser() const;
    void takeLogin(Ref<RouletteRoomLoginResponse> response);
    void onRoomFullyInitialized();
    void setStatus(Ref<RouletteGameStatus> status);

    void pulse() override;
    void sendBets();
    void sendAck();
    void onBetsAnswered(Ref<RouletteUpdateBetsResponse> response, Ref<RouletteUpdateBetsRequest> request);
    void onAckAnswered(Ref<RouletteAckGameResponse> response);
    void onBetLevelChanged(Ref<RouletteRoomLoginResponse> response);
    // Returns whether this state of the game has to be shown. False if the game is already completed, or if the result
    // of the current one is still being shown.
    bool isNews(Ref<RouletteGameData> gameData) const;
    void processGameData(Ref<RouletteProcessedObject> answer);
    void noteCompletedGame(Ref<RouletteGameData> gameData);

    UNLISTED Ref<OrvixRPC> createCall(Text method, Ref<OrvixRPCObject> request, OrvixRPC::Callback callback = nullptr);
    void send(Ref<OrvixRPC> call);
    // Sends a regular call to the server (a pulse). If it fails, calls `beforeNextTry` and schedules the next one.
    void sendOnPulse(Ref<OrvixRPC> call, Function<void()> beforeNextTry = nullptr);
    void onPulseFailed(Text errorCode, Function<void()> beforeNextTry);

    INJECT Ref<UserPm> _userPm;
    Ref<Signal<>> _rpcCall = make<Signal<>>();

    double _maxTotalBetInGame = 0;
    Ref<List<int>> _previousWinningNumbers;
    Ref<RouletteProcessedObject> _snapshot;
    Ref<RouletteGameStatus> _status;
    int _likesCount = 0;

    // The number of the last update of the player's bets. The server repeats it in its response, so that outdated
    // responses can be ignored.
    int _betRevision = 0;
    bool _haveBetsChanged = false;
    bool _haveBetsFailed = false;
    Ref<RouletteCompleteBetReason> _completeBetReason;
    Ref<List<Ref<RouletteBet>>> _lastGameBets;

    // The time of the last regular call to the server (a pulse). If this is missing, the next one is scheduled without
    // the usual delay.
    std::optional<double> _lastPulseTime;
    // True if the next regular call to the server must acknowledge the completed game again, because the last response
    // didn't contain the next game.
    bool _isAckDue = false;
};
