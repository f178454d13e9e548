#pragma once

#include "common/tasks/NoOpTask.h"

class TournamentType;

// The standings of a tournament.
// Not built yet: the popup.
class TournamentLeaderBoardPopup : public NoOpTask {
    CLASS()
public:
    static constexpr const char* TOURNAMENT_ENDED = "TournamentEnded";

    // The type may be null.
    TournamentLeaderBoardPopup(double /*tournamentId*/, Ref<TournamentType>, Text /*source*/) {}
    void show() { execute(); }
};
