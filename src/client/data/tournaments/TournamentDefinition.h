#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"
#include "runtime/Enum.h"

// A "SitAndGo" tournament has a fixed number of players, a "Scheduled" one ends at a fixed time.
class TournamentType : public Enum {
    CLASS()
public:
    static Constant<TournamentType> SitAndGo, Scheduled;
};

// The factor for a tournament's fee and prizes if the player has this level or a higher one.
class TournamentLevelDefinition : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int minLevel = 0;
    RECEIVED double multiplier = 0;
};

class TournamentPrizeDefinition : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int rank = 0;
    RECEIVED double winAmount = 0;
};

// A kind of tournament, with its room, fee and prizes.
class TournamentDefinition : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Ref<TournamentType> tournamentType;
    RECEIVED Text programName;
    RECEIVED double roomId = 0;
    RECEIVED int totalSpins = 0, maxDurationInSecs = 0;
    // The prizes for the ranks. They are not multiplied by the factor for the player's level.
    RECEIVED Ref<List<Ref<TournamentPrizeDefinition>>> prizes;
    RECEIVED Ref<List<Ref<TournamentLevelDefinition>>> levelDefinitions;
    // The tournament in which the player takes part; 0 if there is none.
    RECEIVED double tournamentId = 0;
    RECEIVED double tournamentStartTime = 0, tournamentExpiryTime = 0;
    RECEIVED bool completedTournament = false;
    // The view of this tournament in the lobby's list. Only the lobby uses it.
    Value lobbyListTournamentEntryView = nullptr;

    // Returns the factor for the player's current level.
    double getMultiplier() const;
    PROPERTY double prizePool() const { return _prizePool * getMultiplier(); }
    PROPERTY double topPrize() const { return _topPrize * getMultiplier(); }
    PROPERTY double entryFee() const { return _entryFee * getMultiplier(); }
    // The number of players. For "SitAndGo" tournaments this is the number of places, for others how many players have
    // joined.
    PROPERTY int playersCount() const;

    // Updates the data of the player's tournament. If the expiry time is NaN, the old one stays.
    void updateTournamentData(double tournamentId, double expiryTime, bool completedTournament);

    Text toString() const override;

private:
    RECEIVED_AS("prizePool") double _prizePool = 0;
    RECEIVED_AS("topPrize") double _topPrize = 0;
    RECEIVED_AS("entryFee") double _entryFee = 0;
    RECEIVED_AS("currentPlayers") int _currentPlayers = 0;
    RECEIVED_AS("maxPlayers") int _maxPlayers = 0;
    RECEIVED_AS("vipLevelBased") bool _vipLevelBased = false;
};
