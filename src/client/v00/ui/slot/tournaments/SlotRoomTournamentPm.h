#pragma once

#include "ui/polling/IPollingDataRequestProvider.h"

class SpinResponse;
class TournamentClosedRPCError;
class TournamentData;
class TournamentDataResponse;

// The model of the tournament that is played in the room, with the latest standings from spins and polls. The
// tournament stays active until the player leaves the room, even if no spin is left.
class SlotRoomTournamentPm : public Object, public virtual IPollingDataRequestProvider {
    CLASS()
public:
    // The current room's instance, or null while no slot room is open.
    static inline Ref<SlotRoomTournamentPm> instance;
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy();

    void setActiveTournament(double tournamentId);
    // The id of the current tournament, or -1 if there is none.
    PROPERTY double tournamentId() const { return _tournamentId; }
    bool isTournamentActive() const { return _tournamentId != -1; }

    // Returns the standings of the current tournament, or null until the first ones have arrived.
    Ref<TournamentData> getTournamentData() const { return isTournamentActive() ? _tournamentData : nullptr; }
    // Dispatched when new standings of the tournament have arrived, including those from a spin.
    const Ref<Signal<>> tournamentDataPollingDataArrived = make<Signal<>>();
    // Updates the player's own row in the displayed standings. Called when the result of a spin has been shown.
    void visuallyUpdateAppUserData();
    const Ref<Signal<>> visuallyUpdateAppUserDataSignal = make<Signal<>>();

    // Returns true if the player has no spin left.
    bool isUserCompletedMatch() const;
    void completeTournament();
    // Dispatched when the player has completed the tournament, and when the server refuses a spin because the
    // tournament has ended.
    const Ref<Signal<>> tournamentCompletedByUser = make<Signal<>>();

    Ref<BaseOrvixRPCObject> createDataPollingRequest() override;
    HANDLES void onSpinResponse(Ref<SpinResponse> response);
    HANDLES void onTournamentClosedRPCError(Ref<TournamentClosedRPCError> error);
    HANDLES void onTournamentDataResponse(Ref<TournamentDataResponse> response);

private:
    void offer(Ref<TournamentData> data);

    double _tournamentId = -1;
    Ref<TournamentData> _tournamentData;
    int _lastSpinResponseTime = 0;
};
