/*
 * Keeps the list of bet leaderboard definitions and answers the lobby's questions about it. The
 * first login supplies the list and registers this object for polling every 30 seconds. Each later
 * response replaces the whole list, so definitions obtained earlier don't follow the changes.
 */
#include "services/betleaderboard/BetLeaderboardPm.h"

#include "common/utils/ListSearch.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/betleaderboard/BetLeaderboardMessages.h"
#include "pm/SlotLeaderboardsPm.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"
#include "ui/application/ApplicationGameView.h"
#include "ui/polling/DataPollingService.h"

void BetLeaderboardPm::onApplicationLoginResponse(Ref<ApplicationLoginResponseMessage> message)
{
    auto part = message->response()->appLoginBetLeaderboard;
    // Later logins are ignored, so the object isn't registered for polling a second time by them.
    if (!message->firstLogin() || !part)
        return;
    _definitions = part->definitions;
    DataPollingService::instance->scheduleDataPolling(DataPollingSchedulerId::Scheduler_30_Seconds, this);
}

Ref<BaseOrvixRPCObject> BetLeaderboardPm::createDataPollingRequest()
{
    // The definitions are requested just while the lobby is shown. Otherwise the provider returns
    // null.
    return ApplicationGameView::isLobbyShown() ? make<BetLeaderboardDefinitionRequest>() : nullptr;
}

void BetLeaderboardPm::onDefinitionsResponse(Ref<BetLeaderboardDefinitionResponse> response)
{
    // The list is replaced before the signal, so that listeners already read the new definitions.
    _definitions = response->definitions;
    _definitionsUpdated->dispatch();
}

Ref<List<Ref<BetLeaderboardDefinition>>> BetLeaderboardPm::getDefinitionsWithRoomId(double roomId) const
{
    // Definitions without a list of rooms match no room.
    return allIn(_definitions, [&](auto& each) { return each.roomIds && each.roomIds->contains(roomId); });
}

Ref<BetLeaderboardDefinition> BetLeaderboardPm::getDefinitionById(double definitionId) const
{
    return firstIn(_definitions, [&](auto& definition) { return definition.id == definitionId; });
}

Ref<BetLeaderboardDefinition> BetLeaderboardPm::getDefinitionByProgramName(Text programName) const
{
    return firstIn(_definitions, [&](auto& definition) { return definition.programName == programName; });
}

double BetLeaderboardPm::getLeaderboardDefinitionPrizePool(double definitionId, double totalBet) const
{
    auto definition = getDefinitionById(definitionId);
    auto level = definition ? definition->getBetLevelByBetAmount(totalBet) : nullptr;
    // The result is also -1 if the leaderboard is known but has no level for this bet.
    return level ? level->lastKnownPrizePool : -1;
}
