#pragma once

#include "data/matches/MatchDefinition.h"

class ApplicationLoginResponseMessage;

// The kinds of match that the last login has offered.
class MatchDefinitionPm : public Object {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<MatchDefinitionPm> instance;

    // Null for an unknown one.
    virtual Ref<MatchDefinition> getMatchDefinition(double matchDefinitionId);
    HANDLES void onApplicationLoginResponse(Ref<ApplicationLoginResponseMessage> message);

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext() { instance = nullptr; }

    Ref<List<Ref<MatchDefinition>>> _matchDefinitions;
};
