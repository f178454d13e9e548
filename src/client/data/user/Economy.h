#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class CurrencyData;
class GetUserXpLevelsRequest;
class GetUserXpLevelsResponse;
class PurchasePrice;

// One level of the XP table.
class UserXpLevel : public BaseOrvixRPCObject {
    CLASS()
public:
    // Of the last application login.
    static inline double levelUpBonusMultiplier = 1;

    RECEIVED int levelNumber = 0;
    // A score equal to it is of the next level already.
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

    // Coins for completing the level.
    PROPERTY double bonusPayout() const { return _bonusPayout * levelUpBonusMultiplier; }
};

// How the player progresses, and what money is worth. The table of levels grows by itself as the player nears its end.
class Economy : public BaseOrvixRPCObject {
    CLASS()
public:
    // Ascending.
    RECEIVED Ref<List<Ref<UserXpLevel>>> levelValues;
    RECEIVED double firstLoginTotalBet = 0;
    // Ascending.
    RECEIVED Ref<List<Ref<PurchasePrice>>> purchasePrices;
    RECEIVED_AS("coinsForDollar") double coinsForOneDollar = 0;
    RECEIVED Ref<List<Ref<CurrencyData>>> facebookConnectBonuses;

    // ---- Levels. Null where there is none, as always with an empty table ----
    // The last one for a score beyond the table. Near the end it asks the server for more.
    Ref<UserXpLevel> findLevel(double score);
    // The last one that the score has completed.
    Ref<UserXpLevel> findPreviousLevel(double score);
    Ref<UserXpLevel> findNextLevel(double score);
    Ref<UserXpLevel> findLastLevel() const;
    Ref<UserXpLevel> getLevelByNumber(int levelNumber) const;
    void onGetUserXpLevelsResponse(Ref<GetUserXpLevelsResponse> response, Ref<GetUserXpLevelsRequest> request);

    // ---- What the levels from the old one up to, and without, the new one give ----
    double computeBonusPayout(int oldLevelNumber, int newLevelNumber) const;
    double computeVipScoreBonus(int oldLevelNumber, int newLevelNumber) const;

    // The highest step below that price, else the first.
    Ref<PurchasePrice> findPurchasePrice(double purchasePrice) const;
    // NaN when there is none in that currency.
    double getFacebookConnectBonus(Text currencyProgramName) const;

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;

private:
    int completedLevels(double score);
    Ref<UserXpLevel> levelAt(int position) const;
    void fetchLevelsIfNear(const UserXpLevel& level);
    double sumOfLevels(int from, int to, Function<double(Ref<UserXpLevel>)> amountOf) const;

    // Of Clock::uptime(). Until then an answer is waited for; a lost one must not end the player's rise for good.
    double _nextFetchTime = 0;
    // The last search. Scores only grow, so the next one goes on from there.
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

// With which bet the player begins in a slot room.
class TotalBetDefinition : public BaseOrvixRPCObject {
    CLASS()
public:
    // The share of the balance that the bet should reach; 0 for no such rule.
    RECEIVED double factorOfBalance = 0;
    // Else once a day.
    RECEIVED bool changeOnEveryAppLogin = false;
    RECEIVED bool changeOnEveryRoomLogin = false;
    RECEIVED bool doubleUpEnabled = false;
};
