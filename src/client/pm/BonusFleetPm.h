#pragma once

#include "runtime/Runtime.h"

class BonusFleet;
class BonusShip;

// The player's fleets of ships that bring prizes: those of the run's first login. What is not found is null.
class BonusFleetPm : public Object {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<BonusFleetPm> instance;

    PROPERTY Ref<List<Ref<BonusFleet>>> bonusFleets() const { return _fleets; }
    Ref<BonusFleet> getBonusFleet(Text id) const;
    Ref<BonusFleet> getBonusFleetByProgramName(Text programName) const;
    Ref<BonusShip> getBonusShip(Text shipId) const;

    // In the place of the one of that id, else at the end. Only a fleet is told of.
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
