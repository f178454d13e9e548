#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// ---- Higher bets for a limited time ----

class BetBlastDefinition : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<double>> bets;
    // A bet is only offered if the player's energy is enough for this number of spins.
    RECEIVED int minimumSpins = 1;
};

class BetBlast : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<BetBlastDefinition> definition;
    RECEIVED double endTime = 0;

    PROPERTY bool isActive() const;
    Ref<List<double>> getBetsForBalance(double energy) const;
};

// ---- Daily sale of attack cards ----

class AttackCardsDailySaleBuddy : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text programName;
    RECEIVED int cards = 0;
};

class AttackCardsDailySale : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double endTime = 0;
    RECEIVED Ref<List<Ref<AttackCardsDailySaleBuddy>>> buddies;
};

// The reward for each friend who joins through the player's link.
class InviteFriend : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int energy = 0;
    // The text of the invitation, which contains "{inviteUrl}".
    RECEIVED Text message;
};
