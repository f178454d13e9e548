#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"
#include "runtime/Enum.h"

// A bet with which players can join a tournament.
class AceTournamentBetLevelDefinition : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double joinBet = 0, prizePool = 0, firstPlacePrize = 0;
    RECEIVED bool hasFreeEntry = false;
};

// A kind of object that flies across the room during a tournament and gives points to the player who catches it.
class AceTournamentFlyingObjectDefinition : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text programName, assetName;
    RECEIVED double score = 0;
};

// A kind of ace tournament: a short contest in one slot room. Many tournaments can follow one definition.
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

    // Returns the bet level with exactly this bet, or null if there is none.
    Ref<AceTournamentBetLevelDefinition> getBetLevelByJoinBet(double joinBet) const;
    Ref<AceTournamentFlyingObjectDefinition> getFlyingObjectByProgramName(Text programName) const;
    // Sets whether the player has a free entry at the first bet level. The other levels stay as they are.
    PROPERTY void setHasFreeEntry(bool hasFreeEntry);
};

class AppLoginAceTournament : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<AceTournamentDefinition>>> definitions;
};

// The stages of an ace tournament. "Ended" means that the time is over, "Closed" that the server has also worked out
// the results.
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

// The state of a single ace tournament at the time `time`.
class AceTournamentData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double tournamentId = 0, definitionId = 0, prizePool = 0, startTime = 0, endTime = 0;
    RECEIVED bool closed = false;
    // Whether the player only watches, without having joined.
    RECEIVED bool watchMode = false;
    RECEIVED int playersCount = 0;
    // The names (program names) of the objects that shall now start to fly across the room.
    RECEIVED Ref<List<Text>> newFlyingObjects;
    RECEIVED Text joinPopupPakUrl, endPopupPakUrl, roomPakUrl;
    RECEIVED double time = 0, joinBet = 0;
    RECEIVED Ref<List<Ref<AceTournamentPlayerData>>> players;

    bool isStarted() const;
    bool isEnded() const;
    PROPERTY Ref<AceTournamentStatus> tournamentStatus() const;

    // Returns the current player's data, or null if the player is not in the tournament.
    Ref<AceTournamentPlayerData> getAppUser() const;
    Ref<AceTournamentPlayerData> getPlayer(double userId) const;
    void clearFlyingObjects() { newFlyingObjects = nullptr; }
};

// The ace tournament for which the player enters a slot room.
class AceTournamentLogin : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<AceTournamentData> tournamentData;
    RECEIVED Ref<AceTournamentDefinition> definition;
};
