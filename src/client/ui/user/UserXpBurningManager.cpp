/*
 * Plays two clips at the progress bar: a loop while the bar moves and an explosion when it
 * arrives. `_burning` tells hideUnlessBurning() what to leave visible, so a late callback from an
 * earlier stop can't hide a loop that has started again.
 */
#include "ui/user/UserXpBurningManager.h"

#include "common/gui/ProgressBarAdvancerUtil.h"
#include "common/utils/ClipUtils.h"
#include "starpak/ui/RaraClip.h"
#include "ui/user/UserXpView.h"

UserXpBurningManager::UserXpBurningManager(Ref<RaraClip> progressBar)
{
    auto guide = progressBar ? progressBar->fishRaraClip("xpBurningGuide") : nullptr;
    // `_loop` and `_explosion` are set together or not at all, so a check of `_loop` covers both.
    if (!guide || !guide->fishRaraClip("xpLoop") || !guide->fishRaraClip("xpExplosion"))
        return;
    _loop = guide->fishRaraClip("xpLoop");
    _explosion = guide->fishRaraClip("xpExplosion");
    hideUnlessBurning();
}

void UserXpBurningManager::startLoop()
{
    if (!_loop)
        return;
    _burning = true;
    _loop->setVisible(true);
    _loop->gotoAndPlayIfExists("#StartLoop");
}

void UserXpBurningManager::stopLoop()
{
    _burning = false;
    ClipUtils::gotoAndPlay(_loop, "#StopLoop", {this, &UserXpBurningManager::hideUnlessBurning});
}

void UserXpBurningManager::stopLoopWithExplosion()
{
    if (!_loop)
        return;
    _burning = false;
    _loop->gotoAndPlayIfExists("#StopLoop");
    _explosion->setVisible(true);
    // The explosion's end hides both clips, so the loop can play its ending meanwhile.
    ClipUtils::gotoAndPlay(_explosion, "#StartExplosion", {this, &UserXpBurningManager::hideUnlessBurning});
}

void UserXpBurningManager::hideUnlessBurning()
{
    if (!_loop)
        return;
    _loop->setVisible(_burning);
    _explosion->setVisible(false);
}
