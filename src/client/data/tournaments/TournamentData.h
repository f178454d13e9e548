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
    // What the rank pays now, and what it pays when all seats are taken.
    RECEIVED double winAmount = 0, fullTournamentWinAmount = 0;

    PROPERTY bool isAppUser() const;
};

// One tournament, running or ended, as it stood at some moment.
class TournamentData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0, roomId = 0, definitionId = 0;
    RECEIVED Ref<TournamentType> tournamentType;
    // Those that the server chose to send, the first place first.
    RECEIVED Ref<List<Ref<TournamentPlayer>>> players;
    RECEIVED_AS("playersCount") int playerCount = 0;
    RECEIVED double expiryTime = 0, closedTime = 0;
    RECEIVED bool ended = false, acked = false;

    // Null without such a row.
    PROPERTY Ref<TournamentPlayer> appUser();
    Ref<TournamentPlayer> getPlayer(double playerId) const;
    // By the spins that the player has played; the other one wins a tie. False unless both have the player's row.
    bool isOlderThan(Ref<TournamentData> other);
    // Ended, or past its time.
    bool isOver() const;

    Text toString() const override { return Text("TournamentData{_id=") + id + "}"; }

private:
    Ref<TournamentPlayer> _appUser;
};
