#pragma once

#include "runtime/Enum.h"

class TournamentType : public Enum {
    CLASS()
public:
    static Constant<TournamentType> SitAndGo, Scheduled;
};

// A kind of tournament: where it is played, what it costs and what it pays.
// Not built yet: its reading from the server, its kinds and its prizes.
class TournamentDefinition : public Object {
    CLASS()
public:
    double id = 0, roomId = 0, entryFee = 0, topPrize = 0;
    Ref<TournamentType> tournamentType;
    int totalSpins = 0, playersCount = 0;
};
