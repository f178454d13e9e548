#pragma once

#include "v00/ui/table/TablePm.h"

class CardTableGameData;
class Log;
class Room;
class RoomBetLevel;

// The player's seat at a card table. It hands the server's snapshots to the views one at a time; when they have shown
// one it asks for the next, at most once a second. A completed game is left through ackGame() only.
class CardTablePm : public TablePm {
    CLASS()
public:
    static constexpr int RPC_INTERVAL = 1000;

    void destroy() override;

    // ---- What the views tell ----
    void onProcessGameDataCompleted();
    void ackGame();
    void changeBetLevel(double betLevelId) override;
    virtual void sendLike(double userId);
    // Nothing before the login. The balance is asked for afterwards: the server settles what was still on the table.
    void leaveCurrentGame() override;

    // ---- Coins ----
    bool isBetPossible(double betAmount) const;
    // For a stake that goes to the server with the next bets.
    void deductPlayerBalance(double bet) { stake(bet, betMethod()); }

    // ---- The table ----
    // The one that was handed over last, and its game; null before the login and after the room.
    Ref<Object> currentSnapshot() const { return _currentProcessedObject; }
    Ref<CardTableGameData> currentGame() { return gameOf(_currentProcessedObject); }
    PROPERTY int playerActionMaxDuration() const { return _playerActionMaxDuration; }
    // Null when the room has no such level; there is no limit to the bets then.
    virtual Ref<RoomBetLevel> roomBetLevel() = 0;
    double getMaxBet();
    PROPERTY bool isLevelAdvancedOnCompletedGame() const { return levelNumberBeforeGame != levelNumberAfterGame; }

protected:
    enum class Ask { Poll, Ack, Like, BetLevel, Leave };
    enum class Hook { Queued, HandingOver, BeforeRecording, BeforeSending };

    CardTablePm(Text facade, Text removalCode) : _facade(std::move(facade)), _removalCode(std::move(removalCode)) {}

    // ---- What a game supplies ----
    // Null for what is no snapshot of this game.
    virtual Ref<CardTableGameData> gameOf(Ref<Object> snapshot) = 0;
    // The call that sends the bets.
    UNLISTED virtual const char* betMethod() const = 0;
    // The value is the poll's revision, the liked player or the level.
    UNLISTED virtual Ref<OrvixRPCObject> createRequest(Ask ask, double roomId, double gameId, double value) = 0;
    virtual void sendBets() = 0;
    // Whether the arriving game takes the place of the waiting one, which may be null.
    virtual bool takesSlot(Ref<CardTableGameData> arriving, Ref<CardTableGameData> waiting) = 0;
    virtual void announceStatus() = 0;
    virtual void announceSnapshot() = 0;
    virtual void onGameCompleted() {}
    virtual void onNextGame(Ref<CardTableGameData>) {}
    virtual void onBetLevelResponse(Value response) = 0;
    UNLISTED virtual bool isHalted(Hook hook, Ref<OrvixRPC> call) = 0;
    UNLISTED virtual Log& log() = 0;
    // A line about the flow of the game.
    virtual void note(Text line);
    virtual void noteCall(Text endpoint) = 0;

    // ---- What it is given ----
    // An error for a login without a seat for the player.
    void requireSeat(Ref<CardTableGameData> game);
    void takeOver(Ref<Object> response, Ref<List<double>> betAmounts, int playerActionMaxDuration, double betLevelId,
        int actionRevision);
    // Ends all that belongs to the table at the old level. False, with the player told, when the answer is of no use.
    bool restartWith(Ref<Object> response);
    virtual void start();
    void processOrQueueGameData(Ref<Object> snapshot);
    void send(Text method, Ref<OrvixRPCObject> request, OrvixRPC::Callback callback);
    int takeRevision() { return _actionRevision++; }

    // Whether a refusal's game says how things stand now, and has no win in its balance that is still to be shown.
    bool isPresentState(Ref<CardTableGameData> game);
    void takeServerBalance(Ref<CardTableGameData> game);
    // Takes coins that the next call of this method stakes.
    UNLISTED void stake(double coins, const char* method);
    // Bets that are not in the game: those that the server has not heard of, or so many coins of the latest.
    void takeBackUnsentBets();
    void takeBackBets(double coins);

    Ref<Object> _currentProcessedObject, _queuedProcessedObject;
    Ref<Room> _room;
    bool _serverNeedsGameBetUpdate = false;
    // Of the bets that were sent last.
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
    // Unless the balance is still the same.
    void announceBalance(double before);
    bool onError(Ref<OrvixRPCError> error);
    void fail(Text message);

    Text _facade, _removalCode;
    int _playerActionMaxDuration = 0;
    int _actionRevision = 0;

    bool _isCurrentlyProcessingGameData = false, _awaitsAck = false, _hasFailed = false;
    double _lastRpcTime = 0;
};
