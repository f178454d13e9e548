/*
 * Turns the events of the tapping game into label playback on clips of the art. An enemy is
 * replaced in two steps, each with its own signal: first the new enemy is in place, later the
 * whole animation is over. If the enemy holder or a character's hit label is missing, the signals
 * are dispatched at once, so the game still goes on.
 */
#include "ui/minigame/clicker/ClickerViews.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/CollectionUtils.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/utils/RaraClipSharedSignal.h"
#include "ui/minigame/AbstractMiniGameTask.h"

ClickerMiniGameEnemiesManager::ClickerMiniGameEnemiesManager(Ref<RaraClip> mainView)
    : _holder(mainView->fishRaraClip("enemyHolder"))
{
}

void ClickerMiniGameEnemiesManager::init()
{
    if (_holder)
        _holder->addEventListener("put_new_enemy", {this, &ClickerMiniGameEnemiesManager::putNewEnemy});
}

void ClickerMiniGameEnemiesManager::onHit()
{
    if (_holder)
        _holder->gotoAndPlayIfExists("#Hit");
}

void ClickerMiniGameEnemiesManager::replaceEnemy()
{
    _isEnemyDue = true;
    if (_holder)
        AbstractMiniGameTask::play(_holder, "#Replace", {this, &ClickerMiniGameEnemiesManager::onReplaced});
    else
        onReplaced();
}

void ClickerMiniGameEnemiesManager::putNewEnemy()
{
    // Each replacement swaps the enemy once. replaceEnemy() sets the flag, and whichever comes
    // first uses it up: the event within the animation or the call from onReplaced().
    if (!std::exchange(_isEnemyDue, false))
        return;
    if (auto enemy = _holder ? _holder->fishRaraClip("enemy") : nullptr) {
        // With the labels "#Enemy0" to "#Enemy2", the index goes to 1 and 2, then 3 isn't found
        // and it starts again at 0.
        if (!enemy->hasLabel(Text("#Enemy") + ++_enemyIndex))
            _enemyIndex = 0;
        enemy->gotoAndStopIfExists(Text("#Enemy") + _enemyIndex);
    }
    putNewEnemySignal->dispatch();
}

void ClickerMiniGameEnemiesManager::onReplaced()
{
    putNewEnemy();
    replaceCompleteSignal->dispatch();
}

// ---- ClickerCharacter ----

void ClickerCharacter::init(Ref<RaraClip> mainView, Text instanceName, Text name)
{
    _clip = mainView->fishRaraClip(instanceName);
    _name = name;
}

void ClickerCharacter::onHit()
{
    if (!_clip || !_clip->gotoAndPlayIfExists("#Hit"))
        RaraClipSharedSignal::dispatch(_name + "_Hit", _clip);
}

// ---- ClickerClickAnimation ----

ClickerClickAnimation::ClickerClickAnimation(Ref<RaraClip> clip) : _clip(clip) {}

void ClickerClickAnimation::init()
{
    _animations = ClipUtils::collectFrames(_clip, "#Play");
    // The clip is moved to where the player taps, so it must not catch the next taps itself.
    _clip->setTouchable(false);
    _clip->setVisible(false);
}

void ClickerClickAnimation::playRandomAnimation(Point touchPoint, Ref<RaraClip> buttonClip, double coins)
{
    if (_animations->isEmpty())
        return;
    GuiUtils::setLocation(_clip, GuiUtils::convertPoint(buttonClip, _clip->parent(), touchPoint));
    _clip->setVisible(true);
    _clip->gotoAndPlay(CollectionUtils::randomValue(_animations).toText());
    ContainerUtils::updateSmartTextFieldNumber(_clip, "coinsLabel", coins);
}
