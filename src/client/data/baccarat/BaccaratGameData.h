#pragma once

#include "data/blackjack/BlackjackResultType.h"
#include "data/cards/CardTableRecords.h"
#include "data/table/TableRecords.h"

class BaccaratGameStatus : public Enum {
    CLASS()
public:
    static Constant<BaccaratGameStatus> Pending, PlacingBets, Completed;

    bool wereCardsGiveToPlayers() const;
};

class BaccaratCard : public TableCard {
    CLASS()
};

// The cards of the "Player" or the "Banker".
class BaccaratPlayerHand : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<BaccaratCard>>> cards;

    Ref<BaccaratCard> getCard(int index) const { return (*cards)[index]; }
    int getCardCount() const { return cards ? cards->size() : 0; }
};

class BaccaratBet : public TableBet {
    CLASS()
public:
    explicit BaccaratBet(Text betGroup = nullptr, double betAmount = 0, double winAmount = 0)
        : TableBet(betGroup, betAmount, winAmount)
    {
    }

    Ref<BaccaratBet> clone() const { return make<BaccaratBet>(betGroup, betAmount, winAmount); }
    // Returns whether both bets are on the same group of fields and have the same amount. Their wins are not compared.
    bool equals(Ref<BaccaratBet> other) const;

    static Ref<List<Ref<BaccaratBet>>> cloneList(Ref<List<Ref<BaccaratBet>>> bets);
    static double getTotalBet(Ref<List<Ref<BaccaratBet>>> bets);
    static Ref<BaccaratBet> findBet(Ref<List<Ref<BaccaratBet>>> bets, Text groupName);
};

// A player at the baccarat table, with the bets in the current game. The player's balance already includes the win of
// this game.
class BaccaratGamePlayerData : public TablePlayerData {
    CLASS()
public:
    RECEIVED Ref<List<Ref<BaccaratBet>>> bets;
    RECEIVED double winAmount = 0;
    // The number of the player's latest action that the server has accepted.
    RECEIVED int actionRevision = 0;

    // The time at which betting ends for this player. The server never sends it, because betting ends for all players
    // at the same time.
    double betEndTime = NaN;

    // These functions return how much the player has bet on this group of fields, and how much those bets have won.
    double getBetAmount(Text groupName) const;
    double getWinAmount(Text groupName) const;
};

// The result of a single bet.
class BaccaratPlayerResult : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double playerId = 0;
    RECEIVED Text betGroup;
    RECEIVED double winAmount = 0;
    RECEIVED Ref<BlackjackResultType> resultType;
    RECEIVED double balance = 0, xpScore = 0;
};

class BaccaratLike : public TableLike {
    CLASS()
};

class BaccaratGameData : public CardTableGameData {
    CLASS()
public:
    RECEIVED Ref<BaccaratGameStatus> gameStatus;
    RECEIVED Ref<List<Ref<BaccaratGamePlayerData>>> players;
    RECEIVED Ref<BaccaratPlayerHand> playerHand, bankerHand;
    // When betting ends, in the server's time.
    RECEIVED double placingBetsEndTime = 0;
    RECEIVED Ref<List<Ref<BaccaratPlayerResult>>> results;
    RECEIVED Text winner, winningBetGroups;
    RECEIVED Ref<List<Ref<BaccaratLike>>> likes;

    Ref<BaccaratGamePlayerData> getPlayer(double playerId) const;
    Ref<BaccaratGamePlayerData> getPlayerAtSeat(int seatNumber) const;
    // Returns the data of the current player, or null if the player has left the table.
    virtual Ref<BaccaratGamePlayerData> getAppUser() const;

    Ref<Enum> status() const override { return gameStatus; }
    bool isCompleted() const override { return gameStatus == BaccaratGameStatus::Completed; }
    std::vector<Ref<TablePlayerData>> seated() const override;
    Ref<TablePlayerData> appUserSeat() const override { return getAppUser(); }
};
