/*
 * Runs a coin flight and ties the count, the light and the sounds of the balance to the arrival of
 * the coins. The constructor looks for the target and makes the launcher only if coins can be
 * shown; without one, executeImpl() updates the balance and completes at once. Otherwise the first
 * coin starts the count, the light and the sounds, and the end of the flight completes the task.
 * The sounds end by timers, which may run out after that. At several steps an aspect that returns
 * true takes the place of the code here.
 */
#include "common/gui/tomahawk/TopBarCoinsLauncherTask.h"

#include "Brand.h"
#include "common/gui/tomahawk/CoinsLauncherUserBalanceView.h"
#include "common/sound/SoundDefinition.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/TimeoutHelper.h"
#include "pm/UserPm.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/sound/IRaraPakSound.h"
#include "starpak/ui/RaraClip.h"
#include "ui/topbar/ITopBarView.h"

TopBarCoinsLauncherTask::TopBarCoinsLauncherTask(
    Ref<DisplayObject> source, Ref<CoinsLauncherConfiguration> configuration)
    : _configuration(configuration)
{
    // These replace any sounds that the configuration held, and are set before the launcher
    // receives it.
    configuration->emitSound = RaraPakLibrary::getRaraPakSound("com.orvanta.coins.EmitSound");
    configuration->flySound = RaraPakLibrary::getRaraPakSound("com.orvanta.coins.FlySound");
    initTickupSound();
    // Coins only fly if their art is loaded, and if both the start and the target exist.
    auto target = findTarget();
    // With the default values, totalCoins() is 3 * 10 = 30. It is 0 if either factor is zero or
    // negative.
    bool hasCoins = configuration->totalCoins() > 0 && RaraPakLibrary::hasLinkage(configuration->emitter->coin);
    if (source && target && hasCoins)
        _launcher = make<CoinsLauncher>(source, target, configuration);
}

// If the aspect returns true or this brand is active, both sounds stay null, and playTickupSound()
// then does nothing.
void TopBarCoinsLauncherTask::initTickupSound()
{
    if (notifyAspect<"TopBarCoinsLauncherTask.initTickupSound">(this) || Brand::Mirtaz->isActive())
        return;
    _tickupLoopSound = SoundDefinition::forName("com.orvanta.topbar.sounds.TickupLoop");
    _tickupEndSound = SoundDefinition::forName("com.orvanta.topbar.sounds.TickupEnd");
}

// Prefers a registered view with the configured target id to the top bar. Besides returning the
// target, this sets _highlight and, for a registered view, _balanceView, on which the later steps
// depend. If it returns null, no launcher is made.
Ref<DisplayObject> TopBarCoinsLauncherTask::findTarget()
{
    _balanceView = CoinsLauncherUserBalanceView::getTarget(_configuration->launcher->targetId);
    if (_balanceView) {
        _highlight = _balanceView->highlight();
        return _balanceView->coinsTarget();
    }
    auto topBar = TopBarViewHelper::getInstance();
    if (!topBar)
        return nullptr;
    _highlight = topBar->getUserBalanceView()->getCoinsLauncherTargetHighlightClip();
    return topBar->getUserBalanceClip()->fish("coinsTarget");
}

void TopBarCoinsLauncherTask::executeImpl(Ref<ExecutionContext>)
{
    if (!_launcher) {
        // The amount must reach the display even if no coins fly. The task doesn't wait for the
        // count to end.
        UserPm::instance->updateVisualBalanceFromModel(_configuration->tickupDuration);
        dispatchComplete();
        return;
    }
    // The listeners are added before the launcher starts, so that none of its signals is missed.
    _launcher->coinArrivedToTarget()->add(this, &TopBarCoinsLauncherTask::onCoinArrivedToTarget);
    _launcher->getCompleteSignal()->addOnce(this, &TopBarCoinsLauncherTask::dispatchComplete);
    _launcher->forwardErrorTo(this);
    _launcher->execute();
    if (_balanceView)
        _balanceView->launchingStarted();
}

void TopBarCoinsLauncherTask::onCoinArrivedToTarget(Ref<RaraClip> coin, int index, int totalCoins)
{
    if (notifyAspect<"TopBarCoinsLauncherTask.onCoinArrivedToTarget">(this, coin, index, totalCoins))
        return;
    if (index == 0) {
        onFirstCoinArrived();
    } else if (index == totalCoins - 1) {
        playHighlight("#Highlight_Hide");
        if (_balanceView)
            _balanceView->launchingEnded();
    }
}

void TopBarCoinsLauncherTask::onFirstCoinArrived()
{
    // Comes before the visual balance is updated, because tickupBalance() takes that as the start
    // of its count.
    if (_balanceView)
        _balanceView->tickupBalance(_configuration->tickupDuration);
    UserPm::instance->updateVisualBalanceFromModel(_configuration->tickupDuration);
    playTickupSound();
    playHighlight("#Highlight_Show");
    _tickupStarted->dispatch();
    // The timer takes milliseconds, so the default of 10 seconds becomes 10000.
    if (safety_stopTickupSeconds > 0)
        TimeoutHelper::invokeLater(
            {this, &TopBarCoinsLauncherTask::disposeTickupAnimation}, safety_stopTickupSeconds * 1000);
}

void TopBarCoinsLauncherTask::playHighlight(const Text& label)
{
    if (_highlight)
        _highlight->gotoAndPlayIfExists(label);
}

void TopBarCoinsLauncherTask::playTickupSound()
{
    // stopTickupSound() is only scheduled beyond this test, so it can count on the loop sound
    // being there.
    if (notifyAspect<"TopBarCoinsLauncherTask.playTickupSound">(this) || !_tickupLoopSound)
        return;
    _tickupLoopSound->playInfinitely();
    // The loop has no end of its own. It is stopped when the count should be over: after 2000
    // milliseconds for a duration of 2.
    TimeoutHelper::invokeLater(
        {this, &TopBarCoinsLauncherTask::stopTickupSound}, _configuration->tickupDuration * 1000);
}

void TopBarCoinsLauncherTask::stopTickupSound()
{
    if (notifyAspect<"TopBarCoinsLauncherTask.stopTickupSound">(this))
        return;
    _tickupLoopSound->stop(0.5);
    _tickupEndSound->play();
}

// Called both by the time limit and by cancel(), so the sounds may be null, not yet started or
// already over.
void TopBarCoinsLauncherTask::disposeTickupAnimation()
{
    if (notifyAspect<"TopBarCoinsLauncherTask.disposeTickupAnimation">(this))
        return;
    for (auto& sound : {_tickupLoopSound, _tickupEndSound})
        if (sound)
            sound->stop();
    // Once the last coin has hidden the light, the clip is no longer at this label, and hiding it
    // again would replay the animation.
    if (_highlight && _highlight->currentHashFrameLabel() == "#Highlight_Show")
        playHighlight("#Highlight_Hide");
}

void TopBarCoinsLauncherTask::cancel()
{
    // This task started the light and the sounds itself, so it ends them itself, besides
    // cancelling the launcher.
    disposeTickupAnimation();
    if (_launcher)
        _launcher->cancel();
}
