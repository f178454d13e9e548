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

// The ace tournament that is played or watched in the room. Once active, it stays so until the room is left.
class SlotRoomAceTournamentPm : public Object, public virtual IPollingDataRequestProvider {
    CLASS()
public:
    // Null outside a slot room.
    static inline Ref<SlotRoomAceTournamentPm> instance;
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy();

    bool isActive() const { return bool(_tournamentData); }
    PROPERTY Ref<AceTournamentData> tournamentData() const { return _tournamentData; }
    PROPERTY Ref<AceTournamentDefinition> tournamentDefinition() const;
    PROPERTY Ref<Signal<>> newDataArrived() const { return _newDataArrived; }

    // That of a spin waits for visuallyUpdateAfterSpin().
    void updateTournamentData(Ref<AceTournamentData> data, bool fromSpin);
    void visuallyUpdateAfterSpin();

    // ---- Joining ----
    bool canAfford(Ref<AceTournamentBetLevelDefinition> betLevelDefinition) const;
    // False, with the offers to a player out of coins, when nothing was sent. The callback also hears of a refusal;
    // the balance is the server's by then.
    bool joinTournament(Ref<AceTournamentBetLevelDefinition> betLevelDefinition,
        Function<void(Ref<AceTournamentJoinResponse>)> callback);
    // Null when it is not known.
    PROPERTY Ref<AceTournamentBetLevelDefinition> lastBetLevelDefinition() const { return _lastBetLevelDefinition; }

    // ---- Asking the server, and telling it what was caught ----
    // The list itself: what is put there goes with the next request, and with no other.
    PROPERTY Ref<List<Ref<AceTournamentFlyingObjectDefinition>>> pendingServerFlyingObjects() const
    {
        return _pendingServerFlyingObjects;
    }
    // Null while the player only watches, and once the tournament is closed.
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
    // Until the reels have told its result, or a poll brings something newer.
    Ref<AceTournamentData> tournamentDataFromSpin;
    int lastDataTime = 0;
    const Ref<Signal<>> _newDataArrived = make<Signal<>>();
    Ref<AceTournamentBetLevelDefinition> _lastBetLevelDefinition;
    Ref<List<Ref<AceTournamentFlyingObjectDefinition>>> _pendingServerFlyingObjects =
        make<List<Ref<AceTournamentFlyingObjectDefinition>>>();
};
