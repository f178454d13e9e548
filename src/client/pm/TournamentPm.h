#pragma once

#include "data/tournaments/TournamentDefinition.h"

class ApplicationLoginResponseMessage;
class JoinTournamentResponse;

// The tournaments that the player can join, and those that the player is in.
class TournamentPm : public Object {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<TournamentPm> instance;

    // Null before the login.
    PROPERTY Ref<List<Ref<TournamentDefinition>>> tournamentsDefinitions() const { return _tournamentsDefinitions; }
    // Null for an unknown one.
    virtual Ref<TournamentDefinition> getTournamentDefinition(double tournamentDefinitionId);
    virtual Ref<TournamentDefinition> getTournamentDefinitionByTournamentId(double tournamentId);

    // Nothing for an unknown one.
    void showTournamentJoinPopup(double tournamentDefinitionId);
    void joinTournament(double tournamentDefinitionId, double roomId, Text promotionCode = nullptr);
    // With the id of the offer, before the request goes out.
    PROPERTY Ref<Signal<double>> joinRequested() const { return _joinRequested; }
    // Every answer, after `userJoinedTournament`.
    PROPERTY Ref<Signal<Ref<JoinTournamentResponse>>> joinTournamentResponse() const { return _joinTournamentResponse; }
    PROPERTY Ref<Signal<double>> userJoinedTournament() const { return _userJoinedTournament; }

    // The player has used the last spin.
    void completeTournament(double tournamentId);
    PROPERTY Ref<Signal<double>> userCompletedTournament() const { return _userCompletedTournament; }

    HANDLES void onApplicationLoginResponse(Ref<ApplicationLoginResponseMessage> message);
    HANDLES void onJoinTournamentResponse(Ref<JoinTournamentResponse> response);

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext();

    INJECT Function<void(Ref<Object>)> dispatchMessage;
    const Ref<Signal<Ref<JoinTournamentResponse>>> _joinTournamentResponse =
        make<Signal<Ref<JoinTournamentResponse>>>();
    const Ref<Signal<double>> _joinRequested = make<Signal<double>>();
    const Ref<Signal<double>> _userJoinedTournament = make<Signal<double>>();
    const Ref<Signal<double>> _userCompletedTournament = make<Signal<double>>();
    Ref<List<Ref<TournamentDefinition>>> _tournamentsDefinitions;
    // The id of the offer, by that of the tournament.
    Ref<Map<double, double>> _knownTournaments = make<Map<double, double>>();
};
