#pragma once

#include "GameClock.h"
#include "rpc/serialization/BaseOrvixRPCObject.h"

class MiniGame;
class MiniGameData;

// A bonus that appears in the lobby or in popups and can be claimed at certain times.
class ScheduledBonus : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double definitionId = 0;
    RECEIVED Text programName;
    RECEIVED double earliestTimeToClaim = 0;
    RECEIVED int minimumXpLevel = 0;
    RECEIVED int minimumVipLevel = 0;
    RECEIVED Ref<MiniGame> miniGame;

    // Returns whether it is time to claim the bonus. The player's level is not checked.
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
