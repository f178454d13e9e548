#pragma once

#include "GameClock.h"
#include "data/minigame/MiniGameData.h"

// Lets a bank fill faster and higher for a while.
class PiggyBankBooster : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double expirationDate = 0;
    RECEIVED double betFactor = 0;
    RECEIVED double maxBankFactor = 0;
    RECEIVED int priceClass = 0;

    bool isExpired() const { return GameClock::instance->nowTime() >= expirationDate; }
    bool equals(Value other) const
    {
        auto booster = other.as<PiggyBankBooster>();
        return booster && booster->expirationDate == expirationDate && booster->betFactor == betFactor
            && booster->maxBankFactor == maxBankFactor && booster->priceClass == priceClass;
    }
};

// Savings that grow with the spins, and that the player can buy back.
class PiggyBank : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Text name;
    RECEIVED Text programName;
    RECEIVED Text topBarPakUrl;
    RECEIVED Text popupPakUrl;
    // In coins.
    RECEIVED double value = 0;
    RECEIVED int energy = 0;
    RECEIVED Ref<List<double>> productOfferIds;
    // Only spins tell of it.
    bool piggyBankFull = false;
    RECEIVED Ref<PiggyBankBooster> crmBooster;
    // Whether the start goes on without the package of its view in the top bar.
    RECEIVED bool topBarPakLazyLoading = false;
};

class PiggyBankBreakMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED Text pakUrl;
    RECEIVED int energy = 0;
    // As it is afterwards.
    RECEIVED Ref<PiggyBank> piggyBank;

    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
    double winAmount() override { return _winAmount; }

private:
    RECEIVED_AS("winAmount") double _winAmount = 0;
};

// A player whose bank can be raided.
class PiggyFriend : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Text firstName;
    RECEIVED Text profileImageUrl;
    RECEIVED Text leadingBuddy;
};

// The server may send it; the client uses none of its fields.
class RaidData : public BaseOrvixRPCObject {
    CLASS()
};

class PiggyBankRaidMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED Text sessionId;
    RECEIVED Text pakUrl;
    // Whom the server proposes, and whom the player may choose instead.
    RECEIVED Ref<PiggyFriend> target;
    RECEIVED Ref<List<Ref<PiggyFriend>>> friends;
    RECEIVED Ref<List<Ref<PiggyFriend>>> recentRaiders;

    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
    // Only the claim tells what a raid brings.
    double winAmount() override { return 0; }
};
