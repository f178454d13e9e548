/*
 * Loads the prize's package, fills the clip, and credits the prize on a click or at the latest on
 * completion. collect() and dispatchComplete() share _areCoinsFlying, which decides whether the
 * displayed balance is updated at once.
 */
#include "ui/minigame/rewards/FireJackpotRewardMiniGameWinPopup.h"

#include "com/kelvark/CoreUtils.h"
#include "common/gui/tomahawk/CoinsLauncherHelper.h"
#include "common/utils/TimeoutHelper.h"
#include "data/promotion/RewardPayloads.h"
#include "starpak/RaraPakLibrary.h"
#include "ui/fireJackpot/FireJackpot.h"
#include "ui/minigame/CustomizedView.h"
#include "ui/minigame/rewards/FireJackpotRewardMiniGameTask.h"

void FireJackpotRewardMiniGameWinPopup::showImpl()
{
    // init() needs both the package and the reward data, so the popup closes right away if either
    // is missing.
    if (isBlank(_data->pakUrl) || !_data->rewardData)
        return closePopup();
    initOnRaraPakInGpu(_data->pakUrl, {this, &FireJackpotRewardMiniGameWinPopup::init});
}

void FireJackpotRewardMiniGameWinPopup::init()
{
    popup = RaraPakLibrary::getLibrary(_data->pakUrl)
                ->createRaraClipInstance("com.orvanta.minigame.FireJackpotRewardWinPopup");
    CustomizedView::create()
        ->raraClipGoto("rewardArt", "#" + _data->rewardData->programName)
        ->winAmount(_data->winAmount())
        ->apply(popup);
    popup->fishSmartButton("collectButton", {this, &FireJackpotRewardMiniGameWinPopup::collect});
}

void FireJackpotRewardMiniGameWinPopup::collect()
{
    FireJackpotRewardMiniGameTask::credit(*_data, false);
    // Has to be set before the popup closes, since dispatchComplete() reads it.
    _areCoinsFlying = true;
    auto source = popup->fishRaraClip("collectButton");
    // The delay keeps the clip, from whose button the coins start, on the screen for a moment.
    TimeoutHelper::invokeLater({this, [this] { closePopup(); }}, 750);
    CoinsLauncherHelper::moveCoinsToTopBar(source);
}

void FireJackpotRewardMiniGameWinPopup::dispatchComplete()
{
    // Covers a popup that is closed without a click on the button: no coins fly then, so the
    // displayed balance is updated here.
    FireJackpotRewardMiniGameTask::credit(*_data, !_areCoinsFlying);
    BaseMessagePopup::dispatchComplete();
}
