#pragma once

#include "data/matches/MatchDefinition.h"

class ApplicationLoginResponseMessage;

// The kinds of match that the last login has listed. A match is a contest between two players in a slot room.
class MatchDefinitionPm : public Object {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<MatchDefinitionPm> instance;

    // Finds a kind of match by its id. Returns null if the id is unknown.
    virtual Ref<MatchDefinition> getMatchDefinition(double matchDefinitionId);
    HANDLES void onApplicationLoginResponse(Ref<ApplicationLoginResponseMessage> message);

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext() { instance = nullptr; }

    Ref<List<Ref<MatchDefinition>>> _matchDefinitions;
};
