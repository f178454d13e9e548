#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class MatchLevelDefinition : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int minLevel = 0;
    RECEIVED double multiplier = 0;
};

// A match that players can join in a room. The entry fee depends on the player's level.
class MatchDefinition : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED_AS("entryFee") double baseEntryFee = 0;
    RECEIVED double roomId = 0;
    // Whether the factor for the entry fee depends on the player's VIP level instead of the XP level.
    RECEIVED bool vipLevelBased = false;
    // The factors for the entry fee at the player's levels, in ascending order of the levels.
    RECEIVED Ref<List<Ref<MatchLevelDefinition>>> levelDefinitions;

    double getMultiplier() const;
    PROPERTY double entryFee() const { return baseEntryFee * getMultiplier(); }
    PROPERTY double prize() const;
};

class OrvixMatchHelper : public Object {
    CLASS()
public:
    // Returns the prize of a match with this bet. Returns 0 if the server has not sent the factor for prizes.
    static double getPrizeForBet(double betAmount);
};
