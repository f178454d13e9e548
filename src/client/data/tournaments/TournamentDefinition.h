#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"
#include "runtime/Enum.h"

// With a fixed number of seats and a longest time of play, or with a fixed end.
class TournamentType : public Enum {
    CLASS()
public:
    static Constant<TournamentType> SitAndGo, Scheduled;
};

// From that level of the player on, fee and prizes are multiplied.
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

// The offer of a tournament: where it is played, what it costs and what it pays.
class TournamentDefinition : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Ref<TournamentType> tournamentType;
    RECEIVED Text programName;
    RECEIVED double roomId = 0;
    RECEIVED int totalSpins = 0, maxDurationInSecs = 0;
    // As sent: not multiplied.
    RECEIVED Ref<List<Ref<TournamentPrizeDefinition>>> prizes;
    RECEIVED Ref<List<Ref<TournamentLevelDefinition>>> levelDefinitions;
    // The tournament of this offer that the player is in; 0 for none.
    RECEIVED double tournamentId = 0;
    RECEIVED double tournamentStartTime = 0, tournamentExpiryTime = 0;
    RECEIVED bool completedTournament = false;
    // The lobby's own.
    Value lobbyListTournamentEntryView = nullptr;

    // For the player's level of this moment.
    double getMultiplier() const;
    PROPERTY double prizePool() const { return _prizePool * getMultiplier(); }
    PROPERTY double topPrize() const { return _topPrize * getMultiplier(); }
    PROPERTY double entryFee() const { return _entryFee * getMultiplier(); }
    // The seats, or those who have joined so far.
    PROPERTY int playersCount() const;

    // NaN keeps the expiry time.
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
