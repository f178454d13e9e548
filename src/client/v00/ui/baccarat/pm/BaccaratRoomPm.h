#pragma once

#include "v00/ui/cards/CardTablePm.h"

class BaccaratBet;
class BaccaratGameData;
class BaccaratGameLog;
class BaccaratProcessedObject;
class BaccaratRoomBetLevel;
class BaccaratRoomLoginResponse;
class BaccaratRoomSignals;
class BaccaratSetBetRequest;
class BaccaratSetBetResponse;

// The model of a baccarat table at which the player has a seat. A bet is taken from the balance when it is placed. The
// next regular call to the server sends all bets.
class BaccaratRoomPm : public CardTablePm {
    CLASS()
public:
    // The current room's instance, or null outside a baccarat room.
    static inline Ref<BaccaratRoomPm> instance;

    BaccaratRoomPm() : CardTablePm("baccaratFacade", "###BACCARAT-PLAYER-NOT-IN-GAME###") {}
    void init() override { instance = this; }
    void destroy() override;
    HANDLES void onRoomLoginResponse(Ref<BaccaratRoomLoginResponse> response);

    // ---- Bets ----
    void requestAddBet(Text groupName, double bet);
    // Replaces all bets. Later bets are added to this same list.
    void requestSetBet(Ref<List<Ref<BaccaratBet>>> appUserBets);
    double getAppUserTotalBet() const;
    double getAppUserGroupBet(Text groupName) const;
    // Returns the sum of all players' bets on a group of the table, such as "Tie", including own bets that the server
    // doesn't know yet.
    double getPlayersGroupBet(Text groupName);
    // The bets of the last completed game in which the player has bet. Null if there was none.
    PROPERTY Ref<List<Ref<BaccaratBet>>> previousGameBets() const { return _previousGameBets; }

    PROPERTY Ref<BaccaratProcessedObject> currentProcessedObject() const;
    PROPERTY Ref<BaccaratGameData> currentGameData();
    PROPERTY Ref<BaccaratGameData> queuedGameData();
    PROPERTY Ref<BaccaratRoomBetLevel> betLevel() const;
    Ref<RoomBetLevel> roomBetLevel() override;

    // How many of the likes that players have sent each other in this game have already been shown.
    int likesCount = 0;
    // The value of the chip that the player has chosen.
    PROPERTY double betDenominator() const { return _betDenominator; }
    void setBetDenominator(double betAmount) { _betDenominator = betAmount; }

    INJECT Ref<BaccaratRoomSignals> signals;

protected:
    Ref<TableSignals> tableSignals() override;
    UNLISTED const char* betMethod() const override { return "requestSetBet"; }
    Ref<CardTableGameData> gameOf(Ref<Object> snapshot) override;
    UNLISTED Ref<OrvixRPCObject> createRequest(Ask ask, double roomId, double gameId, double value) override;
    void sendBets() override;
    bool takesSlot(Ref<CardTableGameData> arriving, Ref<CardTableGameData> waiting) override;
    void announceStatus() override;
    void announceSnapshot() override;
    void onGameCompleted() override;
    void onNextGame(Ref<CardTableGameData> game) override;
    void onBetLevelResponse(Value response) override;
    UNLISTED bool isHalted(Hook hook, Ref<OrvixRPC> call) override;
    UNLISTED Log& log() override;
    void note(Text line) override;
    void noteCall(Text endpoint) override { note("Going RPC for " + endpoint); }
    void start() override;

private:
    void takeLogin(Ref<BaccaratRoomLoginResponse> response);
    void markBetsChanged();
    void announceBets();
    void onSetBetResponse(Ref<BaccaratSetBetResponse> response, Ref<BaccaratSetBetRequest> request);

    INJECT Ref<BaccaratGameLog> _gameLog;
    Ref<List<Ref<BaccaratBet>>> _appUserBets, _previousGameBets;
    double _betDenominator = 0;
};
