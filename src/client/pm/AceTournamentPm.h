#pragma once

#include "data/acetournament/AceTournamentLogin.h"

class ApplicationLoginResponseMessage;

// The ace tournaments that the player can join. An ace tournament is a short contest in one slot room.
class AceTournamentPm : public Object {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<AceTournamentPm> instance;

    // Finds the definition of a tournament by its id. Returns null if the id is unknown.
    virtual Ref<AceTournamentDefinition> getDefinition(double tournamentDefinitionId);
    // Replaces the definition with the same id. Does nothing if it is null.
    void updateDefinition(Ref<AceTournamentDefinition> definition);
    // Enters the room of the tournament, wherever the player is. Does nothing if the id is unknown.
    void loginToTournament(double tournamentDefinitionId);
    // Tells the server that the player has seen the result, so that it pays the prize. Returns the request, which
    // CoinLedger::credit() needs to credit the prize.
    Ref<BaseOrvixRPCObject> ackTournament(double tournamentId);

    HANDLES void onApplicationLoginResponse(Ref<ApplicationLoginResponseMessage> message);

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext() { instance = nullptr; }

    Ref<List<Ref<AceTournamentDefinition>>> _definitions;
};
