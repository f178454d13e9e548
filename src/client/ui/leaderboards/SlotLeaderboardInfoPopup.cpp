/*
 * Shows a slot leaderboard's prize pool, top players and prizes. showImpl() chooses where the art
 * comes from, and init() then fills everything in one go from _data, without a request of its own.
 * The history button closes this popup and leads to the earlier leaderboards.
 */
#include "ui/leaderboards/SlotLeaderboardInfoPopup.h"

#include "common/gui/ContainerUtils.h"
#include "common/utils/ListSearch.h"
#include "data/leaderboards/SlotLeaderboardData.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/lazy/LazyFeature.h"
#include "ui/contests/ContestRows.h"
#include "ui/leaderboards/SlotLeaderboardsHistoryPopup.h"

SlotLeaderboardInfoPopup::SlotLeaderboardInfoPopup(Ref<SlotLeaderboardData> data) : _data(data)
{
    _closePopupOnBackButton = true;
}

void SlotLeaderboardInfoPopup::showImpl()
{
    // Without a package of its own, the leaderboard uses the lazy feature's art.
    if (_data->infoPopupPakUrl)
        initOnRaraPakInGpu(_data->infoPopupPakUrl, {this, &SlotLeaderboardInfoPopup::init});
    else
        initOnFeatureLoaded(LazyFeature::SlotLeaderboardDataPopup, {this, &SlotLeaderboardInfoPopup::init});
}

void SlotLeaderboardInfoPopup::init()
{
    createPopup("com.orvanta.leaderboard.SlotLeaderboardInfoPopup", _data->infoPopupPakUrl);
    closeOn("closeButton");
    ContainerUtils::updateSmartTextFieldNumber(popup, "prizePoolLabel", _data->prizePool);
    auto leaders = make<ContestRows>(popup, pictures());
    own(leaders);
    leaders->show(Standing::allOf(_data->top3List));

    auto prizes = allIn(_data->prizes, [](auto&) { return true; });
    // Here i is a position in prizes, not a rank: a single row can cover ranks 4 to 10.
    auto fill = [prizes](Ref<RaraClip> row, int i) {
        ContestList::fillPrize(row, prizes[i]->minRank, prizes[i]->maxRank, prizes[i]->winAmount);
    };
    createList("prizeList")->show(prizes->size(), {this, fill});
    onFirstClick("historyButton", {this, [this] { closeThen([] { make<SlotLeaderboardsHistoryPopup>()->show(); }); }});
}
