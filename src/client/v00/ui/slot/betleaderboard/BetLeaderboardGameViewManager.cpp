/*
 * Creates one panel for each leaderboard entry that the room's model holds when the clip is
 * processed, and passes preparation, visibility and destruction on to the panels.
 */
#include "v00/ui/slot/betleaderboard/BetLeaderboardGameViewManager.h"

#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/betleaderboard/BetLeaderboardGameView.h"
#include "v00/ui/slot/betleaderboard/SlotRoomBetLeaderboardPm.h"

void BetLeaderboardGameViewManager::processClip(Ref<RaraClip>)
{
    // The list is null after destroy(), so a call that comes later creates no panels.
    if (!_views)
        return;
    for (auto& entry : presentIn(SlotRoomBetLeaderboardPm::instance->leaderboardDatas())) {
        _views->push(make<BetLeaderboardGameView>(entry));
        _views->last()->init();
    }
}

void BetLeaderboardGameViewManager::prepareLeaderboards()
{
    for (auto& view : presentIn(_views))
        view->prepareLeaderboard();
}

void BetLeaderboardGameViewManager::setVisible(bool visible)
{
    for (auto& view : presentIn(_views))
        view->setVisible(visible);
}

void BetLeaderboardGameViewManager::destroy() { _views = DestroyUtils::destroyAll(_views); }
