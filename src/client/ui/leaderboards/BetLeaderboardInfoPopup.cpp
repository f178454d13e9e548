/*
 * Shows one bet level in two steps. First init() builds the popup from the level it was given,
 * with its prize pool and minimum bet, and requests the rest by leaderboard and level id. Then
 * onMoreData() fills in the leaders and prizes and replaces the prize pool with the one in the
 * response.
 */
#include "ui/leaderboards/BetLeaderboardInfoPopup.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/utils/ListSearch.h"
#include "data/betleaderboard/BetLeaderboardMessages.h"
#include "rpc/OrvixRPC.h"
#include "starpak/ui/RaraClip.h"
#include "ui/contests/ContestRows.h"

BetLeaderboardInfoPopup::BetLeaderboardInfoPopup(Text pakUrl, double leaderboardId, Ref<BetLeaderboardBetLevel> level)
    : _pakUrl(pakUrl), _leaderboardId(leaderboardId), _level(level)
{
    _closePopupOnBackButton = true;
}

void BetLeaderboardInfoPopup::showImpl() { initOnRaraPakInGpu(_pakUrl, {this, &BetLeaderboardInfoPopup::init}); }

void BetLeaderboardInfoPopup::init()
{
    createPopup("com.orvanta.betleaderboard.BetLeaderboardInfoPopup", _pakUrl);
    closeOn("closeButton");
    ContainerUtils::updateSmartTextFieldNumber(popup, "prizePoolLabel", _level->prizePool);
    ContainerUtils::updateSmartTextFieldWithSingleParam(popup, "minBetLabel", _level->minBet);
    own(_leaders = make<ContestRows>(popup, pictures()));
    _prizes = createList("prizeList");

    // Sent last, because onMoreData() uses the popup, _leaders and _prizes, which the lines above
    // create.
    make<OrvixRPC>("betLeaderboardFacade", "getMoreData",
        make<BetLeaderboardMoreDataRequest>(_leaderboardId, _level->betLevelId),
        AnyFunction(this, &BetLeaderboardInfoPopup::onMoreData))
        ->call();
}

void BetLeaderboardInfoPopup::onMoreData(Ref<BetLeaderboardMoreDataResponse> response)
{
    // The reply can arrive while the popup is closing, and its contents are then left alone.
    if (isClosing())
        return;
    ContainerUtils::hideObject(popup, "loadingIndicator");
    ContainerUtils::updateSmartTextFieldNumber(popup, "prizePoolLabel", response->prizePool);
    _leaders->show(Standing::allOf(response->top3UsersList));

    auto prizes = allIn(response->prizes, [](auto&) { return true; });
    // Captures the list by value, so that rows can still be filled after this method has returned.
    auto fill = [prizes](Ref<RaraClip> row, int i) {
        ContestList::fillPrize(row, prizes[i]->minRank, prizes[i]->maxRank, prizes[i]->prize);
    };
    _prizes->show(prizes->size(), {this, fill});
}
