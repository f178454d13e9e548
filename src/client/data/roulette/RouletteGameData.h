#pragma once

#include "data/table/TableRecords.h"

// Bets are taken while it is Playing.
class RouletteGameStatus : public Enum {
    CLASS()
public:
    static Constant<RouletteGameStatus> Pending, Playing, Completed;
};

// One that was placed here and is not settled yet has -1 as its win.
class RouletteBet : public TableBet {
    CLASS()
public:
    explicit RouletteBet(Text betGroup = nullptr, double betAmount = 0, double winAmount = 0)
        : TableBet(betGroup, betAmount, winAmount)
    {
    }
};

class RouletteGamePlayerData : public TablePlayerData {
    CLASS()
public:
    RECEIVED Ref<List<Ref<RouletteBet>>> bets;
    RECEIVED double betEndTime = 0;

    PROPERTY double winAmount() const;
    Ref<RouletteBet> getBet(Text betGroup) const;
    // An error for a group that has a bet already, and for an amount that is not above 0.
    Ref<RouletteBet> addNewBet(Text betGroup, double betAmount);
    // Takes the list itself, which so moves from one snapshot to the next.
    void updateBets(Ref<List<Ref<RouletteBet>>> list) { bets = list; }
    // Whoever holds the old list keeps its bets.
    void clearBets() { bets = make<List<Ref<RouletteBet>>>(); }
};

class RouletteLike : public TableLike {
    CLASS()
};

// One game at the table, as the server sees it.
class RouletteGameData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double gameId = 0, roomId = 0;
    // Only once the game is Completed.
    RECEIVED int winningNumber = 0;
    RECEIVED Ref<RouletteGameStatus> gameStatus;
    RECEIVED Ref<List<Ref<RouletteGamePlayerData>>> players;
    // The last of this player's that the server took.
    RECEIVED int betRevision = 0;
    RECEIVED double lastTimeToBet = 0;
    RECEIVED int durationMillis = 0;
    RECEIVED Ref<List<Ref<RouletteLike>>> likes;

    // The player's chips on the board are to give way to the bets of this snapshot.
    bool appUserReset = false;

    Ref<RouletteGamePlayerData> getPlayerById(double userId) const;
    Ref<RouletteGamePlayerData> getPlayerAtSeat(int seatNumber) const;
    // Null when the player is no longer at the table.
    Ref<RouletteGamePlayerData> getAppUser() const;
};
