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
    // How long the ship takes to charge before it brings a prize, in milliseconds.
    RECEIVED int chargeDuration = 0;

    // The duration in whole days, hours or minutes, such as "2days".
    PROPERTY Text chargeDurationDisplay() const;
};

// A ship that brings the player a prize each time it has charged.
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

    // Returns the ship with this id, or null if there is none.
    Ref<BonusShip> getShip(Text shipId) const;
    // Replaces the ship with the same id or, if there is none, adds it.
    void update(Ref<BonusShip> ship);
};
