/*
 * Turns successive snapshots of a running tournament into feed entries. An update shifts the
 * current snapshot into prevTournamentData and compares the two, first by rank and then by score,
 * so a first snapshot, also after clearView, is just a baseline. init has to come before
 * updateView, which uses the feed view without a check, while clearView copes with its absence.
 */
#include "v00/ui/slot/acetournament/AceTournamentFeedViewManager.h"

#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "data/acetournament/AceTournamentLogin.h"
#include "data/slot/WinScale.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/application/RoomLayoutManager.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/acetournament/AceTournamentDataView.h"
#include "v00/ui/slot/acetournament/AceTournamentFlyingObjectsView.h"
#include "v00/ui/slot/acetournament/AceTournamentViewManager.h"
#include "v00/ui/slot/tournaments/ContestHelper.h"

static Ref<RaraClip> mainClipOfRoom() { return SlotRoomManager::instance->slotMainStage()->mainRaraClip(); }
static Ref<WinScale> scaleOf(double gain) { return WinScale::compute(gain, ContestHelper::TOTAL_BET_IN_MATCH); }

void AceTournamentFeedViewManager::init(Ref<List<Ref<AceTournamentDataView>>> panels)
{
    auto clip = mainClipOfRoom()->fishRaraClip("feedScrollPane");
    for (auto& panel : presentIn(panels))
        clip = clip ? clip : panel->viewRaraClip()->fishRaraClip("feedScrollPane");
    feedView = make<AceTournamentFeedView>(clip);
}

void AceTournamentFeedViewManager::updateView(Ref<AceTournamentData> data)
{
    if (data->tournamentStatus() != AceTournamentStatus::Playing)
        return;
    feedView->expire();
    prevTournamentData = std::exchange(tournamentData, data);
    // Without an earlier snapshot there is nothing to compare, and the same object would be
    // compared with itself.
    if (!prevTournamentData || prevTournamentData == data)
        return;
    findPlaceChange();
    findScoreJump();
}

void AceTournamentFeedViewManager::findPlaceChange()
{
    auto before = presentIn(prevTournamentData->players), now = presentIn(tournamentData->players);
    for (size_t i = 0; int(i) < tournamentData->playersCount && i < std::min(before.size(), now.size()); ++i) {
        if (before[i]->userId == now[i]->userId)
            continue;
        if (i == 0)
            return feedView->addNewFirstPlaceEntry(now[i]);
        // A changed rank without a prize is passed over. If A, B, C becomes A, C, B and C has won
        // nothing, index 2 is looked at next, where B may still qualify.
        if (now[i]->winAmount > 0)
            return feedView->addNewWinPlaceEntry(now[i]);
    }
}

void AceTournamentFeedViewManager::findScoreJump()
{
    for (auto& player : presentIn(tournamentData->players)) {
        auto before = prevTournamentData->getPlayer(player->userId);
        // A player who is missing from the earlier snapshot counts as a gain of 0, so that a whole
        // score isn't mistaken for one win.
        if (scaleOf(before ? player->totalScore() - before->totalScore() : 0)->order() >= feedView->bigWinScaleOrder)
            return feedView->addBigWinEntry(player);
    }
}

void AceTournamentFeedViewManager::clearView()
{
    tournamentData = prevTournamentData = nullptr;
    if (feedView)
        feedView->clearView();
}

void AceTournamentFeedViewManager::destroy() { feedView = DestroyUtils::destroy(feedView); }
