#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// The parts that are the same in the data of blackjack, baccarat and roulette.

class BasicUser;
class PiggyBankSpinData;

// A player at the table.
class TablePlayerData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double userId = 0;
    RECEIVED Text firstName, lastName, country, profileImageUrl;
    // The player's balance, as the server has sent it.
    RECEIVED double balance = 0;
    RECEIVED Ref<BasicUser> user;
    RECEIVED int levelNumber = 0, seatNumber = 0;

    PROPERTY Text fullName() const { return firstName + " " + lastName; }
    bool isAppUser() const;
};

// A player's bet on one field of the table or on a combination of fields.
class TableBet : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit TableBet(Text betGroup = nullptr, double betAmount = 0, double winAmount = 0)
        : betGroup(betGroup), betAmount(betAmount), winAmount(winAmount)
    {
    }

    WIRE Text betGroup;
    WIRE double betAmount, winAmount;

    void addBetAmount(double amount) { betAmount += amount; }
    bool hasWin() const { return winAmount > 0; }
};

class TableLike : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double sourceUserId = 0, targetUserId = 0;
};

// A request about a game at a table.
class TableGameRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit TableGameRequest(double roomId = 0, double gameId = 0) : roomId(roomId), gameId(gameId) {}

    SENT double roomId, gameId;
};

class TableResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    PROPERTY Ref<List<Ref<PiggyBankSpinData>>> piggyBanks() const;

private:
    RECEIVED_AS("piggyBanks") Ref<List<Ref<PiggyBankSpinData>>> _piggyBanks;
};
