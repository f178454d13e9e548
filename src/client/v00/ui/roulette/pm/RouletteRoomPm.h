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

// Keeps the player's place at the roulette table in step with the server. Its pulse sends the player's bets when they
// have changed, and polls otherwise. Each answer goes to the presentation, which asks for the next pulse when it is
// done, or has a finished game acknowledged. After a failed call the pulse goes on by itself.
class RouletteRoomPm : public TablePm {
    CLASS()
public:
    // Null outside a roulette room.
    static inline Ref<RouletteRoomPm> instance;

    INJECT Ref<RouletteRoomSignals> signals;

    void init() override { instance = this; }
    void destroy() override;
    // Before the player's model hears of it. One without a game is an error, and so fails the login.
    HANDLES_IN_ORDER(0) void onRoomLoginResponse(Ref<RouletteRoomLoginResponse> response);

    // ---- The table ----
    // Its list of the player's bets has those too that the server has not heard of yet.
    PROPERTY Ref<RouletteGameData> currentGameData() const;
    PROPERTY Ref<RouletteGameStatus> gameStatus() const { return _status; }
    PROPERTY double maxTotalBetInGame() const { return _maxTotalBetInGame; }
    // As of the login, or the last change of the bet level.
    PROPERTY Ref<List<int>> previousWinningNumbers() const { return _previousWinningNumbers; }
    // How many of this game's likes are known.
    PROPERTY int likesCount() const { return _likesCount; }
    PROPERTY void setLikesCount(int count) { _likesCount = count; }

    // ---- Bets ----
    // For the controls to ask: addBet() doesn't.
    bool isBetPlacingAllowed() const;
    // Null when it is.
    Ref<BetRejectReason> isBetPossible(double amount) const;
    // Answers all that lies on the group now. An error for one that is not possible.
    double addBet(Text betGroup, double amount);
    bool hasBets(Text betGroup) const;
    PROPERTY double totalBet() const;
    double getLastGameTotalBet() const;
    void repeatBets();
    void requestCompleteBets(Ref<RouletteCompleteBetReason> reason);
    void deductPlayerBalance(double amount);

    // ---- For the presentation ----
    void scheduleNextPollOrBet();
    void ackGame();
    bool isLevelAdvancedOnCompletedGame() const { return levelNumberBeforeGame != levelNumberAfterGame; }

    // ---- Other calls ----
    void changeBetLevel(double betLevelId) override;
    void sendLike(double userId);
    void hurryUpGame();
    // For test players; nothing in production.
    void setOverrideWinningNumber(int winningNumber);
    void leaveCurrentGame() override;
    // Before every call but the one that leaves.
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
    // Answers false for a snapshot that is too late to matter.
    bool isNews(Ref<RouletteGameData> gameData) const;
    void processGameData(Ref<RouletteProcessedObject> answer);
    void noteCompletedGame(Ref<RouletteGameData> gameData);

    UNLISTED Ref<OrvixRPC> createCall(Text method, Ref<OrvixRPCObject> request, OrvixRPC::Callback callback = nullptr);
    void send(Ref<OrvixRPC> call);
    // For a call on which the next pulse depends.
    void sendOnPulse(Ref<OrvixRPC> call, Function<void()> beforeNextTry = nullptr);
    void onPulseFailed(Text errorCode, Function<void()> beforeNextTry);

    INJECT Ref<UserPm> _userPm;
    Ref<Signal<>> _rpcCall = make<Signal<>>();

    double _maxTotalBetInGame = 0;
    Ref<List<int>> _previousWinningNumbers;
    Ref<RouletteProcessedObject> _snapshot;
    Ref<RouletteGameStatus> _status;
    int _likesCount = 0;

    // Of the last update that was sent.
    int _betRevision = 0;
    bool _haveBetsChanged = false;
    bool _haveBetsFailed = false;
    Ref<RouletteCompleteBetReason> _completeBetReason;
    Ref<List<Ref<RouletteBet>>> _lastGameBets;

    // Without one the next pulse comes at once.
    std::optional<double> _lastPulseTime;
    // The last acknowledgement has not brought the next game: the pulse repeats it.
    bool _isAckDue = false;
};
