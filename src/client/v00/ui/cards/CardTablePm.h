#pragma once

#include "v00/ui/table/TablePm.h"

class CardTableGameData;
class Log;
class Room;
class RoomBetLevel;

// The model of a card table at which the player has a seat. A snapshot is any response of the server that contains the
// game's current state. The views get one snapshot at a time. When they have shown it, the next one is requested, at
// most once a second. After a completed game, the next game only begins when the views call ackGame().
class CardTablePm : public TablePm {
    CLASS()
public:
    static constexpr int RPC_INTERVAL = 1000;

    // ---- Called by the views ----
    void onProcessGameDataCompleted();
    void ackGame();
    void changeBetLevel(double betLevelId) override;
    virtual void sendLike(double userId);
    // Gives up the player's seat. Then requests the balance, because the server settles the bets that are left. Does
    // nothing before the login.
    void leaveCurrentGame() override;

    // ---- Coins ----
    bool isBetPossible(double betAmount) const;
    // Takes coins from the balance for a bet, which the next call that sends the player's bets reports to the server.
    void deductPlayerBalance(double bet) { stake(bet, betMethod()); }
    // Gives the player this amount back from the latest bets, which were too late for the server. A negative amount is
    // deducted: the player has cleared bets too late.
    void takeBackBets(double coins);

    // ---- The table ----
    // The last snapshot (a response with the game's state) that the views have received, and the game in it. Null
    // before the login and after the room is left.
    Ref<Object> currentSnapshot() const { return _currentProcessedObject; }
    Ref<CardTableGameData> currentGame() { return gameOf(_currentProcessedObject); }
    PROPERTY int playerActionMaxDuration() const { return _playerActionMaxDuration; }
    // The limits of the table's bet level. Null if the room's record doesn't have them; then bets are not limited.
    virtual Ref<RoomBetLevel> roomBetLevel() = 0;
    double getMaxBet();
    PROPERTY bool isLevelAdvancedOnCompletedGame() const { return levelNumberBeforeGame != levelNumberAfterGame; }

protected:
    enum class Ask { Poll, Ack, Like, BetLevel, Leave };
    enum class Hook { Queued, HandingOver, BeforeRecording, BeforeSending };

    CardTablePm(Text facade, Text removalCode) : _facade(std::move(facade)), _removalCode(std::move(removalCode)) {}

    // ---- Implemented by each game ----
    // Returns the game that the snapshot contains, or null if the object isn't a snapshot of this kind of game.
    virtual Ref<CardTableGameData> gameOf(Ref<Object> snapshot) = 0;
    // The name of the remote call that sends the bets.
    UNLISTED virtual const char* betMethod() const = 0;
    // Creates a request of the kind `ask`. `value` depends on the kind: the number of the poll (its revision), the id
    // of the liked player, or the id of the bet level.
    UNLISTED virtual Ref<OrvixRPCObject> createRequest(Ask ask, double roomId, double gameId, double value) = 0;
    virtual void sendBets() = 0;
    // Returns whether the state of the game that has just arrived replaces the one that waits to be shown, which may be
    // null.
    virtual bool takesSlot(Ref<CardTableGameData> arriving, Ref<CardTableGameData> waiting) = 0;
    virtual void announceStatus() = 0;
    virtual void announceSnapshot() = 0;
    virtual void onGameCompleted() {}
    virtual void onNextGame(Ref<CardTableGameData>) {}
    virtual void onBetLevelResponse(Value response) = 0;
    UNLISTED virtual bool isHalted(Hook hook, Ref<OrvixRPC> call) = 0;
    UNLISTED virtual Log& log() = 0;
    // Logs a line about the course of the game.
    virtual void note(Text line);
    virtual void noteCall(Text endpoint) = 0;

    // ---- Called by the games ----
    // Throws an error if the player has no seat in the game.
    void requireSeat(Ref<CardTableGameData> game);
    void takeOver(Ref<Object> response, Ref<List<double>> betAmounts, int playerActionMaxDuration, double betLevelId,
        int actionRevision);
    // Ends the game at the old bet level, so that the game in `response` can start. If that game has no seat for the
    // player, shows an error and returns false.
    bool restartWith(Ref<Object> response);
    virtual void start();
    void processOrQueueGameData(Ref<Object> snapshot);
    void send(Text method, Ref<OrvixRPCObject> request, OrvixRPC::Callback callback);
    int takeRevision() { return _actionRevision++; }

    // Returns whether the balance in this game can be shown now: the game is the latest one known, and its balance
    // doesn't include a win that the player hasn't seen yet.
    bool isPresentState(Ref<CardTableGameData> game);
    void takeServerBalance(Ref<CardTableGameData> game);
    // Takes coins from the balance for a bet, which the next remote call named `method` will send to the server.
    UNLISTED void stake(double coins, const char* method);
    // Gives the coins of all bets back to the player that were never sent to the server.
    void takeBackUnsentBets();

    Ref<Object> _currentProcessedObject, _queuedProcessedObject;
    Ref<Room> _room;
    bool _serverNeedsGameBetUpdate = false;
    // The number of the last request that has sent the player's bets. It shows whether a response belongs to the newest
    // bets.
    int _betRevision = -1;

private:
    bool comesTooEarly(Ref<CardTableGameData> game);
    void processQueuedGameData();
    void beginGame(Ref<CardTableGameData> game);
    void scheduleNextRequest();
    void keepPulsing();
    void pulse() override { requestNextGameData(); }
    void requestNextGameData();
    UNLISTED Ref<OrvixRPCObject> request(Ask ask, double value = 0);
    void onAckResponse(Ref<Object> response);
    // Tells listeners about the new balance if it differs from the one before.
    void announceBalance(double before);
    bool onError(Ref<OrvixRPCError> error);
    void fail(Text message);

    Text _facade, _removalCode;
    int _playerActionMaxDuration = 0;
    int _actionRevision = 0;

    bool _isCurrentlyProcessingGameData = false, _awaitsAck = false, _hasFailed = false;
    double _lastRpcTime = 0;
};
