#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class CurrencyData;
class GetUserXpLevelsRequest;
class GetUserXpLevelsResponse;
class PurchasePrice;

// The data of one XP level.
class UserXpLevel : public BaseOrvixRPCObject {
    CLASS()
public:
    // The factor for the coins that the player gets for completing a level. It comes from the latest application login.
    static inline double levelUpBonusMultiplier = 1;

    RECEIVED int levelNumber = 0;
    // The score with which the player has completed the level.
    RECEIVED double scoreNeededToComplete = 0;
    RECEIVED_AS("bonusPayout") double _bonusPayout = 0;
    RECEIVED double periodicBonusAmount = 0;
    RECEIVED double maxTotalBet = 0;
    RECEIVED double vipScoreAddition = 0;
    RECEIVED double dailyBonusMultiplier = 0;
    RECEIVED double purchasedCoinsFactor = 0;
    RECEIVED double videoAdCoinsFactor = 0;
    RECEIVED double leaderboardScoreFactor = 0;
    RECEIVED double contestMultiplier = 0;

    // The coins for completing the level.
    PROPERTY double bonusPayout() const { return _bonusPayout * levelUpBonusMultiplier; }
};

// The rules of the game's economy: the XP levels, and how many coins a dollar is worth. The server sends more levels
// when the player comes near the last one.
class Economy : public BaseOrvixRPCObject {
    CLASS()
public:
    // The XP levels, in ascending order.
    RECEIVED Ref<List<Ref<UserXpLevel>>> levelValues;
    RECEIVED double firstLoginTotalBet = 0;
    // The VIP points for purchases at different prices, in ascending order of the prices.
    RECEIVED Ref<List<Ref<PurchasePrice>>> purchasePrices;
    RECEIVED_AS("coinsForDollar") double coinsForOneDollar = 0;
    RECEIVED Ref<List<Ref<CurrencyData>>> facebookConnectBonuses;

    // ---- Levels. These return null if there is no such level ----
    // Returns the level that a player with this XP score has reached. If the score is too high for the list, it returns
    // the last level. Also requests more levels from the server if necessary.
    Ref<UserXpLevel> findLevel(double score);
    // Returns the last level that the player has completed with this score.
    Ref<UserXpLevel> findPreviousLevel(double score);
    Ref<UserXpLevel> findNextLevel(double score);
    Ref<UserXpLevel> findLastLevel() const;
    Ref<UserXpLevel> getLevelByNumber(int levelNumber) const;
    void onGetUserXpLevelsResponse(Ref<GetUserXpLevelsResponse> response, Ref<GetUserXpLevelsRequest> request);

    // ---- These add up the bonuses of all levels from the old one up to the one before the new one ----
    double computeBonusPayout(int oldLevelNumber, int newLevelNumber) const;
    double computeVipScoreBonus(int oldLevelNumber, int newLevelNumber) const;

    // Returns the entry with the VIP points for a purchase at this price. This is the last entry with a lower price or,
    // if there is none, the first one.
    Ref<PurchasePrice> findPurchasePrice(double purchasePrice) const;
    // Returns the bonus for connecting to Facebook in this currency, or NaN if there is none.
    double getFacebookConnectBonus(Text currencyProgramName) const;

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;

private:
    int completedLevels(double score);
    Ref<UserXpLevel> levelAt(int position) const;
    void fetchLevelsIfNear(const UserXpLevel& level);
    double sumOfLevels(int from, int to, Function<double(Ref<UserXpLevel>)> amountOf) const;

    // The client requests no more levels before this time, which belongs to Clock::uptime(). After this time it tries
    // again, in case a response was lost.
    double _nextFetchTime = 0;
    // The list, the score and the number of completed levels in the last search for a level. The next search continues
    // from there, because scores usually only grow.
    Ref<List<Ref<UserXpLevel>>> _searchedLevels;
    double _searchedScore = 0;
    int _searchedCount = 0;
};

class GetUserXpLevelsRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit GetUserXpLevelsRequest(int minLevel = 0, int maxLevel = 0) : minLevel(minLevel), maxLevel(maxLevel) {}

    SENT int minLevel, maxLevel;
};

class GetUserXpLevelsResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<UserXpLevel>>> levelValues;
};

// The rules for the first bet in a slot room.
class TotalBetDefinition : public BaseOrvixRPCObject {
    CLASS()
public:
    // The bet as a part of the player's balance; 0 if it doesn't depend on the balance.
    RECEIVED double factorOfBalance = 0;
    // Whether the bet changes at each login to the application, or each time the player enters a room. If neither is
    // set, it changes once a day.
    RECEIVED bool changeOnEveryAppLogin = false;
    RECEIVED bool changeOnEveryRoomLogin = false;
    RECEIVED bool doubleUpEnabled = false;
};
