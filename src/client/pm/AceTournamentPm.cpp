/*
 * Keeps the tournament definitions of the first login, replaces single ones on request, and uses
 * them to find the room to enter. Entering a tournament checks the definition and its room first,
 * then hands the room login to BackToLobbyHelper as a task.
 */
#include "pm/AceTournamentPm.h"

#include "common/tasks/MethodTask.h"
#include "common/utils/ListSearch.h"
#include "data/app/ApplicationLoginResponse.h"
#include "platform/log/Log.h"
#include "pm/LobbyPm.h"
#include "rpc/OrvixRPC.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"
#include "ui/lobby/BackToLobbyHelper.h"
#include "ui/rooms/SharedSlotRoomVars.h"

static constinit Log logger(AceTournamentPm::record);

void AceTournamentPm::onApplicationLoginResponse(Ref<ApplicationLoginResponseMessage> message)
{
    // Later logins leave the list alone, so definitions that updateDefinition() has replaced since
    // then are kept.
    if (auto part = message->response()->appLoginAceTournament; part && message->firstLogin())
        _definitions = part->definitions;
}

Ref<AceTournamentDefinition> AceTournamentPm::getDefinition(double tournamentDefinitionId)
{
    return firstIn(_definitions, [&](auto& definition) { return definition.id == tournamentDefinitionId; });
}

void AceTournamentPm::updateDefinition(Ref<AceTournamentDefinition> definition)
{
    if (!definition)
        return;
    // The new definition goes to the end of the list, so an update can change the order.
    _definitions = allIn(_definitions, [&](auto& held) { return held.id != definition->id; });
    _definitions->push(definition);
}

void AceTournamentPm::loginToTournament(double tournamentDefinitionId)
{
    auto definition = getDefinition(tournamentDefinitionId);
    if (!definition)
        return logger.error("No ace tournament has the id {0}", tournamentDefinitionId);
    if (!LobbyPm::instance->isRoomExists(definition->roomId))
        return logger.error("The ace tournament {0} has an unknown room: {1}", definition->id, definition->roomId);
    // The task holds the definition itself, so it enters this room even if the list changes before
    // it runs.
    auto enter = [definition] {
        // Set before the room is requested, so that the id is already there when the login
        // proceeds.
        SharedSlotRoomVars::instance()->aceTournamentDefinitionId = definition->id;
        LobbyPm::instance->requestLoginToRoomById(definition->roomId);
    };
    BackToLobbyHelper::leaveLobby(MethodTask::create({this, enter}));
}

Ref<BaseOrvixRPCObject> AceTournamentPm::ackTournament(double tournamentId)
{
    auto request = make<GenericData>()->add("tournamentId", tournamentId);
    make<OrvixRPC>("aceTournamentFacade", "ackTournament", request)->ignoreErrors()->call();
    return request;
}
