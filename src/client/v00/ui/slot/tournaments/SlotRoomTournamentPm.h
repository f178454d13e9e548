#pragma once

#include "ui/polling/IPollingDataRequestProvider.h"

class SpinResponse;
class TournamentClosedRPCError;
class TournamentData;
class TournamentDataResponse;

// The tournament that is played in the room, with the newest of the standings that spins and polls bring. It stays
// active until the room is left, also when the player has used it up.
class SlotRoomTournamentPm : public Object, public virtual IPollingDataRequestProvider {
    CLASS()
public:
    // Null outside a slot room.
    static inline Ref<SlotRoomTournamentPm> instance;
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy();

    void setActiveTournament(double tournamentId);
    // -1 for none.
    PROPERTY double tournamentId() const { return _tournamentId; }
    bool isTournamentActive() const { return _tournamentId != -1; }

    // Null before the first standings have arrived.
    Ref<TournamentData> getTournamentData() const { return isTournamentActive() ? _tournamentData : nullptr; }
    // Newer standings were taken, be it from a spin.
    const Ref<Signal<>> tournamentDataPollingDataArrived = make<Signal<>>();
    // The player's own row may be shown as it stands: the reels have told it.
    void visuallyUpdateAppUserData();
    const Ref<Signal<>> visuallyUpdateAppUserDataSignal = make<Signal<>>();

    // No spin is left.
    bool isUserCompletedMatch() const;
    void completeTournament();
    // Also when the server refuses a spin because the tournament is over.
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
