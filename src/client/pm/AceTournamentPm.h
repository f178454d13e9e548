#pragma once

#include "data/acetournament/AceTournamentLogin.h"

class ApplicationLoginResponseMessage;

// The ace tournaments that the player can join.
class AceTournamentPm : public Object {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<AceTournamentPm> instance;

    // Null for an unknown one.
    virtual Ref<AceTournamentDefinition> getDefinition(double tournamentDefinitionId);
    // In place of the one with its id. Nothing for null.
    void updateDefinition(Ref<AceTournamentDefinition> definition);
    // Into its room, from wherever the player is. Nothing for an unknown one.
    void loginToTournament(double tournamentDefinitionId);
    // The player has seen the result.
    // Returns the request, by which the server pays the prize.
    Ref<BaseOrvixRPCObject> ackTournament(double tournamentId);

    HANDLES void onApplicationLoginResponse(Ref<ApplicationLoginResponseMessage> message);

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext();

    Ref<List<Ref<AceTournamentDefinition>>> _definitions;
};
