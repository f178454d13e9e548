/*
 * Holds the list of rara jackpot definitions and answers lookups by id, program name or room. The
 * login and each poll replace the whole list, while updatePrizePool() changes a single entry in
 * place. Polling is scheduled once the application's models are initialized.
 */
#include "pm/RaraJackpotsPm.h"

#include "GameSignals.h"
#include "common/utils/ListSearch.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/starjackpot/RaraJackpotData.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"
#include "ui/application/ApplicationGameView.h"
#include "ui/polling/DataPollingService.h"

void RaraJackpotsPm::init()
{
    instance = this;
    GameSignals::instance->applicationModelsInitialized->addOnce(this, &RaraJackpotsPm::startPolling);
}

void RaraJackpotsPm::startPolling()
{
    DataPollingService::instance->scheduleDataPolling(DataPollingSchedulerId::Scheduler_30_Seconds, this);
}

void RaraJackpotsPm::onApplicationLoginResponse(Ref<ApplicationLoginResponseMessage> message)
{
    // A login without this part leaves the earlier list in place.
    if (auto part = message->response()->appLoginRaraJackpotData)
        _jackpotDefinitions = part->jackpotDefinitions;
}

Ref<BaseOrvixRPCObject> RaraJackpotsPm::createDataPollingRequest()
{
    // Outside the lobby this returns null instead of a request.
    return ApplicationGameView::isLobbyShown() ? make<UserRaraJackpotsRequest>() : nullptr;
}

void RaraJackpotsPm::onRaraJackpotPrizePoolResponse(Ref<UserRaraJackpotsResponse> response)
{
    // The old definitions are dropped with their list, including prize pools that a room has
    // written. A caller that keeps an old definition no longer sees updates.
    _jackpotDefinitions = response->jackpotDefinitions;
    _jackpotListUpdated->dispatch();
}

Ref<RaraJackpotDefinition> RaraJackpotsPm::getDefinitionById(double id) const
{
    return firstIn(_jackpotDefinitions, [&](auto& definition) { return definition.id == id; });
}

Ref<RaraJackpotDefinition> RaraJackpotsPm::getDefinitionByProgramName(Text programName) const
{
    return firstIn(_jackpotDefinitions, [&](auto& definition) { return definition.programName == programName; });
}

Ref<RaraJackpotsPm::Definitions> RaraJackpotsPm::getDefinitionsByRoomId(double requestRoomId) const
{
    // The result is an empty list, not null, if no jackpot belongs to the room. Definitions
    // without room ids are skipped.
    auto found = make<Definitions>();
    for (auto& definition : presentIn(_jackpotDefinitions))
        if (definition->roomIds)
            for (double roomId : definition->roomIds)
                if (roomId == requestRoomId)
                    found->push(definition);
    return found;
}

double RaraJackpotsPm::getRaraJackpotPrizePool(double id) const
{
    auto definition = getDefinitionById(id);
    // The -1 tells an unknown jackpot from one whose pool is 0.
    return definition ? definition->lastKnownPrizePool : -1;
}

void RaraJackpotsPm::updatePrizePool(double roomId, double prizePool)
{
    auto found = getDefinitionsByRoomId(roomId);
    // The new value is stored in any case, but listeners are told only if it differs. Going from
    // 500 to 650 dispatches, and a second 650 doesn't.
    if (!found->isEmpty() && std::exchange(found->first()->lastKnownPrizePool, prizePool) != prizePool)
        _jackpotListUpdated->dispatch();
}
