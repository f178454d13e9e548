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
    // Null when the player was refused.
    RECEIVED Ref<AceTournamentData> tournamentData;
    // Of that bet, from now on.
    RECEIVED bool hasFreeEntry = false;
    RECEIVED double newBalance = 0;
};

// Asks for the standings and reports what was caught: with a spin, with a poll or by itself.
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
