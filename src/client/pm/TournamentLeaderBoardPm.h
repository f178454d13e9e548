#pragma once

#include "runtime/Runtime.h"

class TournamentData;
class TournamentDataResponse;

// Asks the server again and again for the standings of a tournament, while a popup shows them.
class TournamentLeaderBoardPm : public Object {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<TournamentLeaderBoardPm> instance;

    // Asks the server for the standings of this tournament at once, and again five seconds after each answer or
    // failure.
    void setTournamentId(double tournamentId);
    bool isActive() const { return _tournamentId != -1; }
    // Returns the latest standings, or null before the first answer.
    Ref<TournamentData> getTournamentData() const { return _tournamentData; }
    PROPERTY Ref<Signal<>> tournamentDataArrived() const { return _tournamentDataArrived; }
    // Stops asking the server, and removes the standings and all listeners.
    void clear();

    HANDLES void onTournamentDataResponse(Ref<TournamentDataResponse> response);

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext() { instance = nullptr; }

    void schedulePoll(int delayMs);
    void poll();

    INJECT Function<void(Ref<Object>)> dispatchMessage;
    double _tournamentId = -1;
    unsigned _pendingPoll = 0;
    const Ref<Signal<>> _tournamentDataArrived = make<Signal<>>();
    Ref<TournamentData> _tournamentData;
};
