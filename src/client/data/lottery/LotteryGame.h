#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class DynamicAsset;

// The "match count" of a lottery ticket says how many of its numbers were drawn. It is the key in records such as
// `winAmountPerMatch`, for example "3" or "5". Values that a record doesn't contain are 0.

// The drawing of one number in a raffle.
class RaffleNumberDrawAction : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int drawnNumber = 0;
    RECEIVED Ref<Record> ticketsWithMatch;

    // Returns how many of the player's tickets contain exactly this many of the numbers that were drawn so far.
    int getTicketsForMatchCount(int matchCount) const;
};

class LotteryGameResult : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<RaffleNumberDrawAction>>> drawActions;
    RECEIVED Ref<Record> winAmountPerMatch;
    // Whether a player who has missed the raffle can watch it later.
    RECEIVED bool replayRaffle = false;
    RECEIVED Ref<List<int>> winningNumbers;
    RECEIVED Ref<Record> prizeFactorsPerMatch;

    double getPrizePoolFactorPerMatch(int matchCount) const;
    double getWinAmountPerMatch(int matchCount) const;
    PROPERTY double totalWin() const;
    bool hasWin() const { return totalWin() > 0; }
    // The drawing of the last number. Null if no number was drawn.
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

// A round of a lottery. Players collect tickets until the raffle, and the next round follows.
class LotteryGame : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double gameId = 0;
    RECEIVED double definitionId = 0;
    RECEIVED Text programName;
    RECEIVED double raffleDate = 0;
    // How many minutes before the raffle the top bar starts a countdown; -1 if it never does.
    RECEIVED int minutesCountdown = 0;
    RECEIVED double prizePool = 0;
    RECEIVED int totalTicketsCount = 0;
    RECEIVED int playerTicketCount = 0;
    RECEIVED Text topBarPakUrl, loaderPakUrl, mainPakUrl, rafflePakUrl, gameCompletedPopupPakUrl, infoPopupPakUrl;
    // The result of the raffle. Null until the raffle is over.
    RECEIVED Ref<LotteryGameResult> result;
    RECEIVED Ref<DynamicAsset> ticketProductOffer;
    RECEIVED double firstPrize = 0;
    RECEIVED Ref<List<Ref<LotteryWinner>>> previousGameWinners;
    RECEIVED int totalPlayers = 0;
    // The part of the prize pool that tickets win, for each count of numbers that were drawn.
    RECEIVED Ref<Record> prizeFactorsPerMatch;

    double getPrizePoolFactorPerMatch(int matchCount) const;
    // Returns whether the top bar shows the countdown to the raffle. Stays true after the raffle.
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

// ---- Requests and responses ----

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
    // The player's games after the prize was claimed.
    RECEIVED Ref<List<Ref<LotteryGame>>> games;
};

// Asks for some of the player's tickets, starting at `offset`.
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
