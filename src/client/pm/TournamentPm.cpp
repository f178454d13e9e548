/*
 * Keeps the definitions from the login, and a map that leads from a tournament's id to its
 * definition's id. The login fills both, and a successful join adds to the map and updates the
 * definition. Lookups by tournament id therefore go through the map first and then search the
 * list.
 */
#include "pm/TournamentPm.h"

#include "common/utils/ListSearch.h"
#include "data/app/AppLoginParts.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/tournaments/TournamentMessages.h"
#include "platform/log/Log.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"
#include "ui/tournaments/JoinTournamentPopup.h"

static constinit Log logger(TournamentPm::record);

void TournamentPm::onApplicationLoginResponse(Ref<ApplicationLoginResponseMessage> message)
{
    // Another login of the same user changes nothing here, so the tournaments joined since the
    // first login stay in the map.
    if (!message->firstLogin() && !message->userIdChanged())
        return;
    auto part = message->response()->appLoginTournamentData;
    _tournamentsDefinitions = part ? part->tournamentDefinitions : make<List<Ref<TournamentDefinition>>>();
    _knownTournaments->clear();
    for (auto& definition : presentIn(_tournamentsDefinitions))
        if (definition->tournamentId != 0)
            _knownTournaments->set(definition->tournamentId, definition->id);
}

Ref<TournamentDefinition> TournamentPm::getTournamentDefinition(double tournamentDefinitionId)
{
    return firstIn(_tournamentsDefinitions, [&](auto& definition) { return definition.id == tournamentDefinitionId; });
}

Ref<TournamentDefinition> TournamentPm::getTournamentDefinitionByTournamentId(double tournamentId)
{
    if (!_knownTournaments->has(tournamentId))
        return nullptr;
    return getTournamentDefinition(_knownTournaments->get(tournamentId));
}

void TournamentPm::showTournamentJoinPopup(double tournamentDefinitionId)
{
    // An id of 0 or below shows nothing, even if a definition has it.
    if (auto definition = getTournamentDefinition(tournamentDefinitionId); definition && tournamentDefinitionId > 0)
        make<JoinTournamentPopup>(definition, definition->roomId)->show();
}

void TournamentPm::joinTournament(double tournamentDefinitionId, double roomId, Text promotionCode)
{
    logger.info("Requesting to join tournament {0} with promotionCode={1}", tournamentDefinitionId, promotionCode);
    _joinRequested->dispatch(tournamentDefinitionId);
    dispatchMessage(make<JoinTournamentRequest>(tournamentDefinitionId, promotionCode, roomId));
}

void TournamentPm::onJoinTournamentResponse(Ref<JoinTournamentResponse> response)
{
    if (response->joinStatus == TournamentJoinStatus::Success) {
        // The map and the definitions are updated before the signals go out, so a listener can
        // already find the tournament by its id.
        _knownTournaments->set(response->tournamentId, response->tournamentDefinitionId);
        for (auto& definition : presentIn(_tournamentsDefinitions))
            if (definition->id == response->tournamentDefinitionId)
                definition->updateTournamentData(
                    response->tournamentId, response->expiryTime, response->completedTournament);
        _userJoinedTournament->dispatch(response->tournamentId);
    }
    // This is also dispatched when joining has failed, so listeners must look at `joinStatus`.
    _joinTournamentResponse->dispatch(response);
}

void TournamentPm::completeTournament(double tournamentId)
{
    // A join passes the expiry time in the second place. Here it is NaN, and true marks the
    // tournament as completed.
    if (auto definition = getTournamentDefinitionByTournamentId(tournamentId))
        definition->updateTournamentData(tournamentId, NaN, true);
    // Listeners are told even if no definition was found for the id.
    _userCompletedTournament->dispatch(tournamentId);
}
