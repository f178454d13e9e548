/*
 * Shows the coins of a reward club and claims them when the player clicks "collectButton". The
 * answer can arrive after the popup has started to close, so both callbacks check isClosing()
 * before they touch it.
 */
#include "ui/rewardclub/RewardClubPerkPopup.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/tomahawk/CoinsLauncherHelper.h"
#include "data/rewardclub/RewardClubData.h"
#include "pm/CoinLedger.h"
#include "pm/RewardClubPm.h"
#include "ui/application/BrandHelper.h"
#include "ui/application/sounds/LobbySoundPlayer.h"

RewardClubPerkPopup::RewardClubPerkPopup(Ref<RewardClubData> club) : _club(club) { _closePopupOnBackButton = true; }

void RewardClubPerkPopup::showImpl()
{
    Text url = _club->pakUrl
        ? _club->pakUrl
        : BrandHelper::replaceVelocityStringsInUrl("gpu/${brand_or_core}/application/reward-club-popup.starpak");
    initOnRaraPakInGpu(url, {this, &RewardClubPerkPopup::init});
}

void RewardClubPerkPopup::init()
{
    popup = GuiUtils::createClip("com.orvanta.rewardclub.PerkPopup");
    ContainerUtils::setVisible(popup, "withCoins", _club->coins > 0);
    // Exactly one of the two parts is visible; 0 coins show "withoutCoins".
    ContainerUtils::setVisible(popup, "withoutCoins", !(_club->coins > 0));
    ContainerUtils::updateSmartTextFieldWithSingleParam(popup, "coinsLabel", _club->coins);
    ContainerUtils::updateSmartTextFieldWithSingleParam(popup, "daysLeftLabel", _club->daysLeft);
    _collectButton = popup->fishSmartButton("collectButton", {this, &RewardClubPerkPopup::collect});
    popup->fishSmartButton("closeButton", {this, [this] { closePopup(); }});
}

void RewardClubPerkPopup::collect()
{
    // Disabled before the claim is sent, so a second click can't claim the same coins again.
    _collectButton->setEnabled(false);
    RewardClubPm::instance->claimCoins(
        _club->id, {this, &RewardClubPerkPopup::onPaid}, {this, &RewardClubPerkPopup::onFailure});
}

// Credits the coins even if the popup is closing, because the claim has succeeded. The club's
// amount becomes 0 in the same step: of 500 coins, the ledger gets 500 and the club keeps 0. A
// closing popup shows no flying coins, so the credit is then shown at once.
void RewardClubPerkPopup::onPaid()
{
    // The answer to the claim is empty, so it can't be passed as the call that has paid.
    CoinLedger::credit(
        std::exchange(_club->coins, 0), ByCall(), isClosing() ? CoinLedger::Show::AtOnce : CoinLedger::Show::Later);
    if (isClosing())
        return;
    LobbySoundPlayer::instance()->playSound(LobbySoundRole::BonusClaim);
    CoinsLauncherHelper::moveCoinsToTopBar(_collectButton->raraClip());
    closePopup();
}

// The club keeps its coins here, so they can still be claimed later.
void RewardClubPerkPopup::onFailure()
{
    if (!isClosing())
        closePopup();
}
