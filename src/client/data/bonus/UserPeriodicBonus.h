#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class MiniGameData;

// The bonus in the lobby that the player can claim again and again.
class UserPeriodicBonus : public BaseOrvixRPCObject {
    CLASS()
public:
    // The package with the artwork for claiming the bonus.
    RECEIVED Text pakUrl;
    RECEIVED bool biggerPrize = false;
    RECEIVED double earliestTimeToClaim = 0;
    RECEIVED bool fasterBonus = false;
};

class PeriodicBonusGift : public BaseOrvixRPCObject {
    CLASS()
};

class CoinsPeriodicBonusGift : public PeriodicBonusGift {
    CLASS()
public:
    RECEIVED double amount = 0;
};

class MiniGamePeriodicBonusGift : public PeriodicBonusGift {
    CLASS()
public:
    RECEIVED Ref<MiniGameData> miniGameData;
};

class PeriodicBonusClaimRequest : public BaseOrvixRPCObject {
    CLASS()
};

class PeriodicBonusClaimResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    // The bonus that the player can claim next.
    RECEIVED Ref<UserPeriodicBonus> periodicBonus;
    RECEIVED double newUserBalance = 0;
    RECEIVED Ref<PeriodicBonusGift> gift;
};

class LobbyBonusAward : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double awardAmount = 0;
    RECEIVED double freeSpinsRoomId = 0;
    RECEIVED int freeSpinsCount = 0;
};
