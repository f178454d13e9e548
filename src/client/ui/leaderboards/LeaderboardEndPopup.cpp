/*
 * Builds the result popup that the leaderboard types share. Subclasses set _rank and _winAmount in
 * their constructors; init() reads these once the art package is ready and asks standings() for
 * the rows. The collect button starts the coins and then closes the popup.
 */
#include "ui/leaderboards/LeaderboardEndPopup.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "ui/application/lazy/LazyFeature.h"
#include "ui/contests/ContestRows.h"

LeaderboardEndPopup::LeaderboardEndPopup(Text pakUrl)
    : _pakUrl(pakUrl ? pakUrl : LazyFeature::SlotLeaderboardEndedPopup->urlsAsStrings()->first())
{
    _closePopupOnBackButton = true;
}

void LeaderboardEndPopup::showImpl() { initOnRaraPakInGpu(_pakUrl, {this, &LeaderboardEndPopup::init}); }

void LeaderboardEndPopup::init()
{
    createPopup("com.orvanta.leaderboard.LeaderboardEndPopup", _pakUrl);
    popup->fishRaraClip("result")->gotoAndStop(_winAmount > 0 ? "#Win" : "#NoWin");
    ContainerUtils::updateSmartTextFieldWithSingleParam(popup, "placeLabel", GuiUtils::getOrdinalString(_rank));
    // Rank 0 means no place, so the label, already filled with its ordinal, is hidden.
    ContainerUtils::setVisible(popup, "placeLabel", _rank > 0);
    ContainerUtils::updateSmartTextFieldNumber(popup, "winAmountLabel", _winAmount);

    auto rows = make<ContestRows>(popup, pictures());
    own(rows);
    rows->show(standings());
    closeOn("closeButton");
    _collectButton = onFirstClick("collectButton", {this, &LeaderboardEndPopup::onCollectClicked});
}

void LeaderboardEndPopup::onCollectClicked()
{
    collectFrom(_collectButton);
    // Waits for COINS_FLIGHT, so that the popup stays open while the coins fly.
    TimeoutHelper::invokeLater({this, [this] { closeThen(nullptr); }}, COINS_FLIGHT);
}
