#pragma once

#include "data/matches/MatchDefinition.h"

// The kinds of match that the player can play.
// Not built yet: the definitions; it knows none.
class MatchDefinitionPm : public Object {
    CLASS()
public:
    static inline Ref<MatchDefinitionPm> instance;

    // Null for an unknown one.
    virtual Ref<MatchDefinition> getMatchDefinition(double /*definitionId*/) { return nullptr; }

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext() { instance = nullptr; }
};
