#pragma once

#include "runtime/Runtime.h"

class BonusFleet;
class BonusShip;

// The player's fleets of ships that bring prizes, as the first login of this run has listed them. The functions return
// null if there is no such fleet or ship.
class BonusFleetPm : public Object {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<BonusFleetPm> instance;

    PROPERTY Ref<List<Ref<BonusFleet>>> bonusFleets() const { return _fleets; }
    Ref<BonusFleet> getBonusFleet(Text id) const;
    Ref<BonusFleet> getBonusFleetByProgramName(Text programName) const;
    Ref<BonusShip> getBonusShip(Text shipId) const;

    // Replaces the fleet with the same id or, if there is none, adds it. Only this function dispatches `updated`.
    void updateFleet(Ref<BonusFleet> fleet);
    void updateShip(Ref<BonusShip> bonusShip);
    PROPERTY Ref<Signal<Ref<BonusFleet>>> updated() const { return _updated; }

private:
    ON_INIT void init();
    ON_DESTROY void destroy() { instance = nullptr; }
    void onApplicationLoginResponse(Ref<Object> response);

    Ref<List<Ref<BonusFleet>>> _fleets;
    const Ref<Signal<Ref<BonusFleet>>> _updated = make<Signal<Ref<BonusFleet>>>();
};
