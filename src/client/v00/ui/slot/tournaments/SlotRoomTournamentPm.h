#pragma once

#include "runtime/Runtime.h"

// The tournament that is played in the room.
// Not built yet: its standings and their polling; the player never runs out of spins.
class SlotRoomTournamentPm : public Object {
    CLASS()
public:
    // Null outside a slot room.
    static inline Ref<SlotRoomTournamentPm> instance;
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy() { instance = nullptr; }

    void setActiveTournament(double tournamentId) { _tournamentId = tournamentId; }
    // -1 for none.
    PROPERTY double tournamentId() const { return _tournamentId; }
    bool isTournamentActive() const { return _tournamentId != -1; }
    bool isUserCompletedMatch() const { return false; }
    void completeTournament() { tournamentCompletedByUser->dispatch(); }
    void visuallyUpdateAppUserData() {}

    const Ref<Signal<>> tournamentCompletedByUser = make<Signal<>>();

private:
    double _tournamentId = -1;
};
