#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class MatchLevelDefinition : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int minLevel = 0;
    RECEIVED double multiplier = 0;
};

// A match that a room offers, for a fee that rises with the player's level.
class MatchDefinition : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED_AS("entryFee") double baseEntryFee = 0;
    RECEIVED double roomId = 0;
    // Else the steps are of XP levels.
    RECEIVED bool vipLevelBased = false;
    // Ascending.
    RECEIVED Ref<List<Ref<MatchLevelDefinition>>> levelDefinitions;

    double getMultiplier() const;
    PROPERTY double entryFee() const { return baseEntryFee * getMultiplier(); }
    PROPERTY double prize() const;
};

class OrvixMatchHelper : public Object {
    CLASS()
public:
    // 0 when the server has set no factor.
    static double getPrizeForBet(double betAmount);
};
