#pragma once

#include "rpc/OrvixRPC.h"

class TablePlayerData;
class TableSignals;
class TimeoutInfo;

// The base class for the models of card tables and roulette tables, and the only object there that calls the server. It
// does so in regular calls, named pulses: each sends the player's bets or polls the table.
class TablePm : public Object {
    CLASS()
public:
    ON_INIT virtual void init() = 0;
    ON_DESTROY virtual void destroy();

    virtual Ref<TableSignals> tableSignals() = 0;
    virtual void changeBetLevel(double betLevelId) = 0;
    virtual void leaveCurrentGame() = 0;

    // The amounts that can be bet at the table's bet level. Null before the login and after the room is left.
    PROPERTY Ref<List<double>> betAmounts() const { return _betAmounts; }
    PROPERTY double betLevelId() const { return _betLevelId; }
    // The number of completed games in which the player had a seat.
    PROPERTY int playedGames() const { return _playedGames; }

    // The player's XP level when the game began, and according to the score after the last completed game.
    int levelNumberBeforeGame = 0, levelNumberAfterGame = 0;

protected:
    // Whether the player has a seat. False before the login, when the seat is lost, and after the room is left.
    bool isSeated() const { return _betAmounts && !_hasLostSeat; }
    void loseSeat();
    void takeBetLevel(Ref<List<double>> betAmounts, double betLevelId);

    void noteLevelBeforeGame();
    void completeGame(double gameId, Ref<TablePlayerData> player);
    bool isOver(double gameId) const { return std::ranges::count(_completedGameIds, gameId) > 0; }

    virtual void pulse() = 0;
    // Schedules the next regular call to the server (a pulse). Replaces a call that is already scheduled.
    void schedulePulse(int delayMs);
    void cancelPulse();

    // Remembers a call until it has ended, so that endCalls() can cancel it.
    void track(Ref<OrvixRPC> call);
    void endCalls();
    // Returns whether the player has requested another bet level and the server hasn't answered yet. Meanwhile, no
    // other requests can be sent, because the server may already have moved the player to another table.
    bool isChangingBetLevel() const;

    std::vector<double> _completedGameIds;
    std::vector<Ref<OrvixRPC>> _rpcCalls;
    Ref<TimeoutInfo> _timeoutId;

private:
    void onPulse();

    Ref<List<double>> _betAmounts;
    double _betLevelId = 0;
    // The player's score after a completed game whose result is being shown, or -1. The views take it over, unless the
    // player leaves before that.
    double _unseenScore = -1;
    int _playedGames = 0;
    bool _hasLostSeat = false;
};
