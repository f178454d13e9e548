#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// ---- Higher bets for a while ----

class BetBlastDefinition : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<double>> bets;
    // A bet is offered to whoever has the energy for so many spins with it.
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

// ---- The cards of the day ----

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

// What the player gets for each friend who joins by the link.
class InviteFriend : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int energy = 0;
    // The invitation, with "{inviteUrl}" in it.
    RECEIVED Text message;
};
