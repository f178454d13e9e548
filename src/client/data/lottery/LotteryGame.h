#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class DynamicAsset;

// A match count is how many numbers of a ticket were drawn. The tables have it as their key: "3", "5". What they lack
// is 0.

// One number of a raffle, as it is drawn.
class RaffleNumberDrawAction : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int drawnNumber = 0;
    RECEIVED Ref<Record> ticketsWithMatch;

    // Of the player's, with the numbers up to this one.
    int getTicketsForMatchCount(int matchCount) const;
};

class LotteryGameResult : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<RaffleNumberDrawAction>>> drawActions;
    RECEIVED Ref<Record> winAmountPerMatch;
    // Whether a player who has missed the raffle is shown it.
    RECEIVED bool replayRaffle = false;
    RECEIVED Ref<List<int>> winningNumbers;
    RECEIVED Ref<Record> prizeFactorsPerMatch;

    double getPrizePoolFactorPerMatch(int matchCount) const;
    double getWinAmountPerMatch(int matchCount) const;
    PROPERTY double totalWin() const;
    bool hasWin() const { return totalWin() > 0; }
    // Null without any.
    PROPERTY Ref<RaffleNumberDrawAction> lastDraw() const;
};

class LotteryWinner : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int rank = 0;
    RECEIVED Text firstName;
    RECEIVED double winAmount = 0;
    RECEIVED Text imageProfileUrl;

    bool hasProfileImageUrl() const { return !imageProfileUrl.isEmpty(); }
};

// One of the games that a lottery runs, one after the other: players gather tickets until its raffle.
class LotteryGame : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double gameId = 0;
    RECEIVED double definitionId = 0;
    RECEIVED Text programName;
    RECEIVED double raffleDate = 0;
    // For so long before the raffle the top bar counts down; never with -1.
    RECEIVED int minutesCountdown = 0;
    RECEIVED double prizePool = 0;
    RECEIVED int totalTicketsCount = 0;
    RECEIVED int playerTicketCount = 0;
    RECEIVED Text topBarPakUrl, loaderPakUrl, mainPakUrl, rafflePakUrl, gameCompletedPopupPakUrl, infoPopupPakUrl;
    // Null until the raffle is over.
    RECEIVED Ref<LotteryGameResult> result;
    RECEIVED Ref<DynamicAsset> ticketProductOffer;
    RECEIVED double firstPrize = 0;
    RECEIVED Ref<List<Ref<LotteryWinner>>> previousGameWinners;
    RECEIVED int totalPlayers = 0;
    // Shares of the pool.
    RECEIVED Ref<Record> prizeFactorsPerMatch;

    double getPrizePoolFactorPerMatch(int matchCount) const;
    // Also after the raffle.
    bool isTimeToShowCountdownTimer() const;
    bool isRunning() const;
    bool hasResult() const { return bool(result); }
    bool hasMainPakUrl() const;
};

class LotteryTicket : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Ref<List<int>> numbers;

    bool containsNumber(int aNumber) const { return numbers && numbers->contains(aNumber); }
};

// ---- Requests and answers ----

class LotteryGameDataRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit LotteryGameDataRequest(double gameId = 0) : gameId(gameId) {}
    SENT double gameId;
};

class LotteryClaimGameRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit LotteryClaimGameRequest(double gameId = 0) : gameId(gameId) {}
    SENT double gameId;
};

class LotteryClaimGameResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double gameId = 0;
    // The player's, after the claim.
    RECEIVED Ref<List<Ref<LotteryGame>>> games;
};

// For a page of the player's tickets.
class LotteryTicketsDataRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit LotteryTicketsDataRequest(double gameId = 0, int offset = 0, int amount = 0)
        : gameId(gameId), offset(offset), amount(amount)
    {
    }
    SENT double gameId;
    SENT int offset, amount;
};

class LotteryTicketsDataResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<LotteryTicket>>> tickets;
};
