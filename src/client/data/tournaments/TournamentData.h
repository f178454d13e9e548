#pragma once

#include "data/tournaments/TournamentDefinition.h"

class TournamentPlayer : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Text fullName;
    RECEIVED int rank = 0, spinsLeft = 0, totalSpinsPlayed = 0;
    RECEIVED double score = 0;
    RECEIVED Text profileImageUrl;
    // The prize for the current rank, now and when the tournament is full.
    RECEIVED double winAmount = 0, fullTournamentWinAmount = 0;

    PROPERTY bool isAppUser() const;
};

// The state of a tournament when the server sent it.
class TournamentData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0, roomId = 0, definitionId = 0;
    RECEIVED Ref<TournamentType> tournamentType;
    // Some of the tournament's players, in the order of their ranks.
    RECEIVED Ref<List<Ref<TournamentPlayer>>> players;
    RECEIVED_AS("playersCount") int playerCount = 0;
    RECEIVED double expiryTime = 0, closedTime = 0;
    RECEIVED bool ended = false, acked = false;

    // The current player's entry in the list. Null if the list doesn't contain the player.
    PROPERTY Ref<TournamentPlayer> appUser();
    Ref<TournamentPlayer> getPlayer(double playerId) const;
    // Whether the player has played no more spins in this data than in the other, which makes this one out of date.
    // Returns false if one of them doesn't contain the player.
    bool isOlderThan(Ref<TournamentData> other);
    // Returns whether the tournament is over. This is also the case if its time is over but the server has not ended it
    // yet.
    bool isOver() const;

    Text toString() const override { return Text("TournamentData{_id=") + id + "}"; }

private:
    Ref<TournamentPlayer> _appUser;
};
