#pragma once

#include "ui/polling/IPollingDataRequestProvider.h"

class AceTournamentBetLevelDefinition;
class AceTournamentData;
class AceTournamentDataRequest;
class AceTournamentDefinition;
class AceTournamentFlyingObjectDefinition;
class AceTournamentJoinResponse;
class SlotRoomLoginResponse;
class SpinResponse;

// The model of the ace tournament that is played or watched in the room. An ace tournament is a short contest in one
// slot room, which players join for a bet. Once a tournament is active, there is always one until the player leaves the
// room.
class SlotRoomAceTournamentPm : public Object, public virtual IPollingDataRequestProvider {
    CLASS()
public:
    // The current room's instance, or null while no slot room is open.
    static inline Ref<SlotRoomAceTournamentPm> instance;
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy();

    bool isActive() const { return bool(_tournamentData); }
    PROPERTY Ref<AceTournamentData> tournamentData() const { return _tournamentData; }
    PROPERTY Ref<AceTournamentDefinition> tournamentDefinition() const;
    PROPERTY Ref<Signal<>> newDataArrived() const { return _newDataArrived; }

    // Takes new data of the tournament. If it comes from a spin, it is only shown when visuallyUpdateAfterSpin() is
    // called.
    void updateTournamentData(Ref<AceTournamentData> data, bool fromSpin);
    void visuallyUpdateAfterSpin();

    // ---- Joining ----
    bool canAfford(Ref<AceTournamentBetLevelDefinition> betLevelDefinition) const;
    // Sends a request to join. If the player doesn't have enough coins, shows offers instead and returns false. The
    // callback is also called if the server refuses the request.
    bool joinTournament(Ref<AceTournamentBetLevelDefinition> betLevelDefinition,
        Function<void(Ref<AceTournamentJoinResponse>)> callback);
    // The bet level at which the player has joined, or last asked to join. Null if it isn't known.
    PROPERTY Ref<AceTournamentBetLevelDefinition> lastBetLevelDefinition() const { return _lastBetLevelDefinition; }

    // ---- Requesting data, and reporting caught objects to the server ----
    // The flying objects that the player has caught, and that the next request reports to the server. Callers append to
    // this list; after the request, there is a new one.
    PROPERTY Ref<List<Ref<AceTournamentFlyingObjectDefinition>>> pendingServerFlyingObjects() const
    {
        return _pendingServerFlyingObjects;
    }
    // Creates the request for new data of the tournament. Returns null if the player is only watching, or if the
    // tournament is closed.
    Ref<AceTournamentDataRequest> getAceTournamentRequest();
    void collectFlyingObjectsAndGetTournamentData();
    Ref<BaseOrvixRPCObject> createDataPollingRequest() override;

    HANDLES void onRoomLoginResponse(Ref<SlotRoomLoginResponse> response);
    HANDLES void onSpinResponse(Ref<SpinResponse> response);
    HANDLES void onTournamentResponse(Ref<AceTournamentData> data);

private:
    void takeAnswer(Ref<AceTournamentData> data, bool isOutdated);
    bool isOfEarlierTournament(Ref<AceTournamentData> data) const;
    void keepFlyingObjectsOf(Ref<AceTournamentData> passedOver);

    const Ref<List<double>> _heldTournamentIds = make<List<double>>();
    double tournamentDefinitionId = NaN;
    Ref<AceTournamentData> _tournamentData;
    // The data from the last spin, until its result has been shown or a poll has brought newer data.
    Ref<AceTournamentData> tournamentDataFromSpin;
    int lastDataTime = 0;
    const Ref<Signal<>> _newDataArrived = make<Signal<>>();
    Ref<AceTournamentBetLevelDefinition> _lastBetLevelDefinition;
    Ref<List<Ref<AceTournamentFlyingObjectDefinition>>> _pendingServerFlyingObjects =
        make<List<Ref<AceTournamentFlyingObjectDefinition>>>();
};
