#pragma once

#include "GameClock.h"
#include "data/minigame/MiniGameData.h"

// A booster for a piggy bank. For a limited time, it lets more coins flow into the bank and raises its limit.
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

// A piggy bank collects coins while the player spins. The player can buy its contents.
class PiggyBank : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Text name;
    RECEIVED Text programName;
    RECEIVED Text topBarPakUrl;
    RECEIVED Text popupPakUrl;
    // The contents of the piggy bank, in coins.
    RECEIVED double value = 0;
    RECEIVED int energy = 0;
    RECEIVED Ref<List<double>> productOfferIds;
    // Whether the piggy bank is full. Only the response to a spin contains this value, not the login.
    bool piggyBankFull = false;
    RECEIVED Ref<PiggyBankBooster> crmBooster;
    // Whether the game can start before the package of the bank's view in the top bar is loaded.
    RECEIVED bool topBarPakLazyLoading = false;
};

class PiggyBankBreakMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED Text pakUrl;
    RECEIVED int energy = 0;
    // The piggy bank after it was emptied.
    RECEIVED Ref<PiggyBank> piggyBank;

    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
    double winAmount() override { return _winAmount; }

private:
    RECEIVED_AS("winAmount") double _winAmount = 0;
};

// Another player whose piggy bank can be raided.
class PiggyFriend : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Text firstName;
    RECEIVED Text profileImageUrl;
    RECEIVED Text leadingBuddy;
};

// Data about the raid of a piggy bank. The server can send it, but the client doesn't use it.
class RaidData : public BaseOrvixRPCObject {
    CLASS()
};

class PiggyBankRaidMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED Text sessionId;
    RECEIVED Text pakUrl;
    // The player whom the server suggests for the raid, and those who can be chosen instead.
    RECEIVED Ref<PiggyFriend> target;
    RECEIVED Ref<List<Ref<PiggyFriend>>> friends;
    RECEIVED Ref<List<Ref<PiggyFriend>>> recentRaiders;

    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
    // Returns 0, because the win is only known after the raid was claimed.
    double winAmount() override { return 0; }
};
