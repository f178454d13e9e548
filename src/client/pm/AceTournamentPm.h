#pragma once

#include "data/acetournament/AceTournamentLogin.h"

// The ace tournaments that the player can join.
// Not built yet: the definitions; it knows none.
class AceTournamentPm : public Object {
    CLASS()
public:
    static inline Ref<AceTournamentPm> instance;

    // Null for an unknown one.
    virtual Ref<AceTournamentDefinition> getDefinition(double /*definitionId*/) { return nullptr; }

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext() { instance = nullptr; }
};
