#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class BonusShipLevel : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int levelNumber = 0;
    RECEIVED double upgradePrice = 0;
    RECEIVED double repairPrice = 0;
    RECEIVED double prize = 0;
    RECEIVED int energy = 0;
    // Duration in milliseconds.
    RECEIVED int chargeDuration = 0;

    // In its largest unit: "2days".
    PROPERTY Text chargeDurationDisplay() const;
};

// Brings a prize whenever it has charged.
class BonusShip : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text id;
    RECEIVED Text fleetId;
    RECEIVED Text name;
    RECEIVED Text programName;
    RECEIVED double earliestTimeToClaim = 0;
    RECEIVED Ref<BonusShipLevel> currentLevel;
    RECEIVED Ref<BonusShipLevel> nextLevel;

    bool canClaimNow() const;
};

class BonusFleet : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text id;
    RECEIVED Text name;
    RECEIVED Text programName;
    RECEIVED Text pakUrl;
    RECEIVED Ref<List<Ref<BonusShip>>> ships;

    // Null when it has no such ship.
    Ref<BonusShip> getShip(Text shipId) const;
    // In the place of the ship of that id, else at the end.
    void update(Ref<BonusShip> ship);
};
