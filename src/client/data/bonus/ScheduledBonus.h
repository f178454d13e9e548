#pragma once

#include "GameClock.h"
#include "rpc/serialization/BaseOrvixRPCObject.h"

class MiniGame;
class MiniGameData;

// One of the bonuses that content places in the lobby and in popups, each with a time of its own.
class ScheduledBonus : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double definitionId = 0;
    RECEIVED Text programName;
    RECEIVED double earliestTimeToClaim = 0;
    RECEIVED int minimumXpLevel = 0;
    RECEIVED int minimumVipLevel = 0;
    RECEIVED Ref<MiniGame> miniGame;

    // By the time alone.
    bool canClaimNow() const { return GameClock::instance->nowTime() >= earliestTimeToClaim; }
};

class ScheduledBonusClaimResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double definitionId = 0;
    RECEIVED Text programName;
    RECEIVED double bonusAmount = 0;
    RECEIVED Ref<MiniGameData> miniGameData;
    RECEIVED double earliestTimeToClaim = 0;
};
