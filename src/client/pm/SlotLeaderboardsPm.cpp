/*
 * Keeps the leaderboard definitions with their last known prize pools. The login supplies the
 * first list, each poll answer replaces it, and updatePrizePool() changes a single pool in
 * between. Poll answers and changed pools are announced through the list signal, while the login
 * sets the list without it.
 */
#include "pm/SlotLeaderboardsPm.h"

#include "GameSignals.h"
#include "common/utils/ListSearch.h"
#include "data/app/AppLoginParts.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/leaderboards/SlotLeaderboardMessages.h"
#include "services/betleaderboard/BetLeaderboardPm.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"
#include "ui/application/ApplicationGameView.h"
#include "ui/polling/DataPollingService.h"

void SlotLeaderboardsPm::init()
{
    instance = this;
    // addOnce() keeps a repeated dispatch from scheduling this provider a second time.
    GameSignals::instance->applicationModelsInitialized->addOnce(this, &SlotLeaderboardsPm::startPolling);
}

void SlotLeaderboardsPm::onApplicationLoginResponse(Ref<ApplicationLoginResponseMessage> message)
{
    if (auto part = message->response()->appLoginSlotLeaderboardData)
        _definitions = part->leaderboardDefinitions;
}

void SlotLeaderboardsPm::startPolling()
{
    DataPollingService::instance->scheduleDataPolling(DataPollingSchedulerId::Scheduler_30_Seconds, this);
}

Ref<BaseOrvixRPCObject> SlotLeaderboardsPm::createDataPollingRequest()
{
    // Only the lobby needs this data, so there is no request while another view is shown.
    return ApplicationGameView::isLobbyShown() ? make<UserSlotLeaderboardsRequest>() : nullptr;
}

void SlotLeaderboardsPm::onSlotLeaderboardPrizePoolResponse(Ref<UserSlotLeaderboardsResponse> response)
{
    _definitions = response->leaderboardDefinitions;
    _leaderboardsListUpdated->dispatch();
}

Ref<SlotLeaderboardDefinition> SlotLeaderboardsPm::getDefinition(double definitionId) const
{
    return firstIn(_definitions, [&](auto& definition) { return definition.id == definitionId; });
}

Ref<List<Ref<SlotLeaderboardDefinition>>> SlotLeaderboardsPm::getDefinitionsWithRoomId(double roomId) const
{
    auto found = make<List<Ref<SlotLeaderboardDefinition>>>();
    // Definitions without room ids are skipped. The result is an empty list rather than null if
    // nothing matches, which getLeaderboardPrizePool() relies on.
    for (auto& definition : presentIn(_definitions))
        if (definition->roomIds)
            for (double id : definition->roomIds)
                if (id == roomId)
                    found->push(definition);
    return found;
}

double SlotLeaderboardsPm::getLeaderboardPrizePool(double roomId) const
{
    auto definitions = getDefinitionsWithRoomId(roomId);
    // The order of the definitions decides: with pools of 500 and 900 for the same room, the
    // result is 500. The -1 keeps a room without a leaderboard apart from one whose pool is 0.
    return definitions->isEmpty() ? -1 : definitions->first()->lastKnownPrizePool;
}

void SlotLeaderboardsPm::updatePrizePool(Ref<SlotLeaderboardData> data)
{
    auto definition = getDefinition(data->definitionId);
    // An unchanged pool ends here too, so listeners aren't called for nothing.
    if (!definition || definition->lastKnownPrizePool == data->prizePool)
        return;
    definition->lastKnownPrizePool = data->prizePool;
    _leaderboardsListUpdated->dispatch();
}
