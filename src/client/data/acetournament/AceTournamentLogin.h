#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"
#include "runtime/Enum.h"

// One of the bets at which a tournament can be joined.
class AceTournamentBetLevelDefinition : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double joinBet = 0, prizePool = 0, firstPlacePrize = 0;
    RECEIVED bool hasFreeEntry = false;
};

// A kind of thing that flies across the room, and scores when it is caught.
class AceTournamentFlyingObjectDefinition : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text programName, assetName;
    RECEIVED double score = 0;
};

// A short race against the clock in one slot room.
class AceTournamentDefinition : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED int durationInSecs = 0, waitIntervalInSecs = 0;
    RECEIVED Ref<List<Ref<AceTournamentBetLevelDefinition>>> betLevels;
    RECEIVED double roomId = 0;
    RECEIVED Ref<List<Ref<AceTournamentFlyingObjectDefinition>>> flyingObjects;
    RECEIVED Text joinPopupPakUrl, endPopupPakUrl, roomPakUrl, lobbyPakUrl;
    RECEIVED int maxPlayers = 0;

    // Null unless one has exactly that.
    Ref<AceTournamentBetLevelDefinition> getBetLevelByJoinBet(double joinBet) const;
    Ref<AceTournamentFlyingObjectDefinition> getFlyingObjectByProgramName(Text programName) const;
    // Of its first level.
    PROPERTY void setHasFreeEntry(bool hasFreeEntry);
};

class AppLoginAceTournament : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<AceTournamentDefinition>>> definitions;
};

// Ended, its time is over; closed, the server has its results.
class AceTournamentStatus : public Enum {
    CLASS()
public:
    static Constant<AceTournamentStatus> Pending, Playing, Ended, Closed;
    bool isEndedOrClosed() const { return ordinal() >= Ended->ordinal(); }
};

class AceTournamentPlayerData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double userId = 0;
    RECEIVED Text firstName, lastName, profileImageUrl;
    RECEIVED int rank = 0;
    RECEIVED double winAmount = 0, spinsScore = 0, flyingObjectsScore = 0;

    PROPERTY double totalScore() const { return spinsScore + flyingObjectsScore; }
    bool isAppUser() const;
};

// One tournament as it stood at `time`.
class AceTournamentData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double tournamentId = 0, definitionId = 0, prizePool = 0, startTime = 0, endTime = 0;
    RECEIVED bool closed = false;
    // The player has not joined.
    RECEIVED bool watchMode = false;
    RECEIVED int playersCount = 0;
    // The program names of those to launch.
    RECEIVED Ref<List<Text>> newFlyingObjects;
    RECEIVED Text joinPopupPakUrl, endPopupPakUrl, roomPakUrl;
    RECEIVED double time = 0, joinBet = 0;
    RECEIVED Ref<List<Ref<AceTournamentPlayerData>>> players;

    bool isStarted() const;
    bool isEnded() const;
    PROPERTY Ref<AceTournamentStatus> tournamentStatus() const;

    // Null without such a row.
    Ref<AceTournamentPlayerData> getAppUser() const;
    Ref<AceTournamentPlayerData> getPlayer(double userId) const;
    void clearFlyingObjects() { newFlyingObjects = nullptr; }
};

// The ace tournament for which a slot room is entered.
class AceTournamentLogin : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<AceTournamentData> tournamentData;
    RECEIVED Ref<AceTournamentDefinition> definition;
};
