#pragma once

#include "data/tournament/TournamentDefinition.h"

// The tournaments that the player can join.
// Not built yet: the definitions; it knows none.
class TournamentPm : public Object {
    CLASS()
public:
    static inline Ref<TournamentPm> instance;

    // Null for an unknown one.
    virtual Ref<TournamentDefinition> getTournamentDefinition(double /*definitionId*/) { return nullptr; }
    virtual Ref<TournamentDefinition> getTournamentDefinitionByTournamentId(double /*tournamentId*/) { return nullptr; }
    // Nothing for an unknown one.
    void showTournamentJoinPopup(double /*tournamentDefinitionId*/) {}

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext() { instance = nullptr; }
};
