#pragma once

#include "data/tournaments/TournamentDefinition.h"

class ApplicationLoginResponseMessage;
class JoinTournamentResponse;

// The tournaments that the player can join, and those that the player has joined.
class TournamentPm : public Object {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<TournamentPm> instance;

    // The tournaments that the player can join, or null before the login.
    PROPERTY Ref<List<Ref<TournamentDefinition>>> tournamentsDefinitions() const { return _tournamentsDefinitions; }
    // getTournamentDefinition() finds the definition of a tournament by the definition's own id, and
    // getTournamentDefinitionByTournamentId() by the id of the tournament. They return null if the id is unknown.
    virtual Ref<TournamentDefinition> getTournamentDefinition(double tournamentDefinitionId);
    virtual Ref<TournamentDefinition> getTournamentDefinitionByTournamentId(double tournamentId);

    // Offers the tournament to the player in a popup. Does nothing if the id is unknown.
    void showTournamentJoinPopup(double tournamentDefinitionId);
    void joinTournament(double tournamentDefinitionId, double roomId, Text promotionCode = nullptr);
    // Dispatched with the id of the tournament's definition, before the request to join is sent.
    PROPERTY Ref<Signal<double>> joinRequested() const { return _joinRequested; }
    // Dispatched with every answer to a request to join, after `userJoinedTournament`.
    PROPERTY Ref<Signal<Ref<JoinTournamentResponse>>> joinTournamentResponse() const { return _joinTournamentResponse; }
    PROPERTY Ref<Signal<double>> userJoinedTournament() const { return _userJoinedTournament; }

    // Marks the player's part in the tournament as completed. Called when the player has used the last spin that the
    // tournament allows.
    void completeTournament(double tournamentId);
    PROPERTY Ref<Signal<double>> userCompletedTournament() const { return _userCompletedTournament; }

    HANDLES void onApplicationLoginResponse(Ref<ApplicationLoginResponseMessage> message);
    HANDLES void onJoinTournamentResponse(Ref<JoinTournamentResponse> response);

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext() { instance = nullptr; }

    INJECT Function<void(Ref<Object>)> dispatchMessage;
    const Ref<Signal<Ref<JoinTournamentResponse>>> _joinTournamentResponse =
        make<Signal<Ref<JoinTournamentResponse>>>();
    const Ref<Signal<double>> _joinRequested = make<Signal<double>>();
    const Ref<Signal<double>> _userJoinedTournament = make<Signal<double>>();
    const Ref<Signal<double>> _userCompletedTournament = make<Signal<double>>();
    Ref<List<Ref<TournamentDefinition>>> _tournamentsDefinitions;
    // The id of each tournament's definition, by the id of the tournament.
    Ref<Map<double, double>> _knownTournaments = make<Map<double, double>>();
};
