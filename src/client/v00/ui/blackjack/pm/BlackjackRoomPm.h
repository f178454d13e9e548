#pragma once

#include "v00/ui/cards/CardTablePm.h"

class BlackjackGameData;
class BlackjackGamePlayerData;
class BlackjackInsuranceResponse;
class BlackjackPlayerActionResponse;
class BlackjackProcessedObject;
class BlackjackRoomBetLevel;
class BlackjackRoomLoginResponse;
class BlackjackRoomSignals;
class BlackjackSetGameBetRequest;
class BlackjackSetGameBetResponse;

// The model of a blackjack table at which the player has a seat. It sends the player's bets and moves to the server.
class BlackjackRoomPm : public CardTablePm {
    CLASS()
public:
    // The current room's instance, or null outside a blackjack room.
    static inline Ref<BlackjackRoomPm> instance;

    BlackjackRoomPm() : CardTablePm("blackjackFacade", "###BLACKJACK-PLAYER-NOT-IN-GAME###") {}
    void init() override { instance = this; }
    void destroy() override;
    HANDLES void onRoomLoginResponse(Ref<BlackjackRoomLoginResponse> response);

    // ---- The bet ----
    // Sets the player's bet. It is sent with the next regular call to the server, or at once if `completeBets` says
    // that the player is done. Doesn't change the balance: callers use deductPlayerBalance() and addToPlayerBalance()
    // for that.
    void requestSetGameBet(double gameBet, bool completeBets);
    double getGameBetAmount() const { return _gameBet; }
    void addToPlayerBalance(double amount) { deductPlayerBalance(-amount); }

    // ---- Moves ----
    void replyInsurance(bool wantsInsurance);
    bool isHitPossible();
    void requestHit();
    bool isStandPossible() { return isHitPossible(); }
    void requestStand();
    bool isSplitBetPossible();
    // Asks the server to split the player's hand, and takes the additional bet from the balance. Throws an error if a
    // split isn't possible.
    void requestSplitBet();
    bool isDoubleHitPossible();
    // Asks the server to double the player's bet, and takes the additional bet from the balance. Throws an error if
    // doubling isn't possible.
    void requestDoubleHit();
    // Returns true if the server hasn't answered the player's last move yet, or if a newer state of the game is waiting
    // to be shown.
    bool isMovePending();

    void sendLike(double userId) override;

    PROPERTY Ref<BlackjackProcessedObject> currentProcessedObject() const;
    PROPERTY Ref<BlackjackGameData> currentGameData();
    PROPERTY Ref<BlackjackRoomBetLevel> betLevel() const;
    Ref<RoomBetLevel> roomBetLevel() override;

    // The value of the chip that the player has used last.
    void setCurrentDenominator(double value);
    double getCurrentDenominator() const { return _currentDenominator; }

    INJECT Ref<BlackjackRoomSignals> signals;

protected:
    Ref<TableSignals> tableSignals() override;
    UNLISTED const char* betMethod() const override { return "setGameBetAmount"; }
    Ref<CardTableGameData> gameOf(Ref<Object> snapshot) override;
    UNLISTED Ref<OrvixRPCObject> createRequest(Ask ask, double roomId, double gameId, double value) override;
    void sendBets() override { sendGameBet(false); }
    bool takesSlot(Ref<CardTableGameData> arriving, Ref<CardTableGameData> waiting) override;
    void announceStatus() override;
    void announceSnapshot() override;
    void onBetLevelResponse(Value response) override;
    UNLISTED bool isHalted(Hook hook, Ref<OrvixRPC> call) override;
    UNLISTED Log& log() override;
    void noteCall(Text endpoint) override { note("doRPC - Going RPC for " + endpoint); }

private:
    void takeLogin(Ref<BlackjackRoomLoginResponse> response);
    Ref<BlackjackGamePlayerData> appUser();
    void sendGameBet(bool completeBets);
    void onGameBetResponse(Ref<BlackjackSetGameBetResponse> response, Ref<BlackjackSetGameBetRequest> request);
    void onInsuranceResponse(Ref<BlackjackInsuranceResponse> response);
    template <class Request> void sendMove(const char* method);
    void onActionResponse(Ref<BlackjackPlayerActionResponse> response, Ref<OrvixRPCObject> request);
    void onActionTimerElapsed();

    double _gameBet = 0, _currentDenominator = 0;
    // The id of the game in which the server hasn't answered the player's last move yet.
    double _gameOfPendingMove = NaN;
};
