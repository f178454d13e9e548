#pragma once

#include "data/acetournament/AceTournamentLogin.h"
#include "data/slot/SpinRequestExtraData.h"

class AceTournamentJoinStatus : public Enum {
    CLASS()
public:
    static Constant<AceTournamentJoinStatus> Joined, AlreadyJoined, RejectedInsufficientFunds, RejectedHasNoFreeEntry,
        RejectedHasNoAvailableTournaments;
};

class AceTournamentJoinRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit AceTournamentJoinRequest(
        double definitionId = 0, double joinBet = 0, bool watchMode = false, bool freeEntry = false)
        : definitionId(definitionId), joinBet(joinBet), watchMode(watchMode), freeEntry(freeEntry)
    {
    }
    SENT double definitionId, joinBet;
    SENT bool watchMode, freeEntry;
};

class AceTournamentJoinResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double definitionId = 0;
    RECEIVED Ref<AceTournamentJoinStatus> joinStatus;
    // The tournament that the player has joined. Null if the player could not join.
    RECEIVED Ref<AceTournamentData> tournamentData;
    // Whether the player has a free entry left at this bet.
    RECEIVED bool hasFreeEntry = false;
    RECEIVED double newBalance = 0;
};

// Asks for the current state of an ace tournament, and reports the flying objects that the player has caught. It is
// sent with a spin or on its own.
class AceTournamentDataRequest : public SpinRequestExtraData {
    CLASS()
public:
    explicit AceTournamentDataRequest(double aceTournamentId = 0, Ref<List<Text>> claimed = nullptr)
        : aceTournamentId(aceTournamentId), claimedFlyingObjectProgramNames(claimed)
    {
    }
    SENT double aceTournamentId;
    SENT Ref<List<Text>> claimedFlyingObjectProgramNames;
};
