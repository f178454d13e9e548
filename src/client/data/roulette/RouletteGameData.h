#pragma once

#include "data/table/TableRecords.h"

// The state of a game of roulette. Players can place bets while it is "Playing".
class RouletteGameStatus : public Enum {
    CLASS()
public:
    static Constant<RouletteGameStatus> Pending, Playing, Completed;
};

// A bet at roulette. The win is -1 if the client has created the bet and its result is not known yet.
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
    // Adds a bet on this group of fields. Throws an error if there is already a bet on it or if the amount is not
    // positive.
    Ref<RouletteBet> addNewBet(Text betGroup, double betAmount);
    // Replaces the bets. Uses the given list itself instead of a copy, so that several states of the game can share it.
    void updateBets(Ref<List<Ref<RouletteBet>>> list) { bets = list; }
    // Removes all bets. Creates a new list, because other states of the game may share the old one.
    void clearBets() { bets = make<List<Ref<RouletteBet>>>(); }
};

class RouletteLike : public TableLike {
    CLASS()
};

// A game at the table, as the server has sent it.
class RouletteGameData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double gameId = 0, roomId = 0;
    // The number that has won. Only valid if the game is completed.
    RECEIVED int winningNumber = 0;
    RECEIVED Ref<RouletteGameStatus> gameStatus;
    RECEIVED Ref<List<Ref<RouletteGamePlayerData>>> players;
    // The number of the latest change to the player's bets that the server has accepted.
    RECEIVED int betRevision = 0;
    RECEIVED double lastTimeToBet = 0;
    RECEIVED int durationMillis = 0;
    RECEIVED Ref<List<Ref<RouletteLike>>> likes;

    // Whether the player's chips on the table must be replaced with the bets in this object.
    bool appUserReset = false;

    Ref<RouletteGamePlayerData> getPlayerById(double userId) const;
    Ref<RouletteGamePlayerData> getPlayerAtSeat(int seatNumber) const;
    // Returns the data of the current player, or null if the player has left the table.
    Ref<RouletteGamePlayerData> getAppUser() const;
};
