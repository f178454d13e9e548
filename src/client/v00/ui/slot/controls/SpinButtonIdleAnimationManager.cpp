/*
 * Plays the button clip's idle animation after a quiet time and repeats it until a spin starts.
 * The room's appearance and the showing of a result start a wait, play() runs the animation, and
 * its end starts the next wait. A new spin breaks this loop, and the next result sets it going
 * again.
 */
#include "v00/ui/slot/controls/SpinButtonIdleAnimationManager.h"

#include "common/utils/ClipUtils.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"

SpinButtonIdleAnimationManager::SpinButtonIdleAnimationManager(
    Ref<RaraClip> buttonClip, Ref<ISlotReelsManager> reelsManager)
    : buttonClip(buttonClip)
{
    auto signals = SlotRoomSignals::instance;
    signals->slotRoomAddedToStage()->addOnce(
        this, &SpinButtonIdleAnimationManager::allowAfter, DELAY_AFTER_ROOM_BECAME_VISIBLE);
    signals->cancellableTasksStarting()->add(this, &SpinButtonIdleAnimationManager::onResultShown);
    reelsManager->spinStarted()->add(this, &SpinButtonIdleAnimationManager::onSpinStarted);
}

void SpinButtonIdleAnimationManager::destroy() { endCallbacks(this); }

void SpinButtonIdleAnimationManager::allowAfter(int delayMs)
{
    shouldDisplay = true;
    playAfter(delayMs);
}

void SpinButtonIdleAnimationManager::onResultShown(bool isWin)
{
    allowAfter(isWin ? DELAY_AFTER_WIN_STARTED : DELAY_AFTER_NO_WIN);
}

void SpinButtonIdleAnimationManager::onSpinStarted()
{
    timeout = clearTimeoutInRoom(timeout);
    // Cancelling the timer isn't enough: an animation that is still running calls playAfter() when
    // it ends, and this flag makes the following play() do nothing.
    shouldDisplay = false;
}

void SpinButtonIdleAnimationManager::playAfter(int delayMs)
{
    // Replaces a pending wait, so that a result can't start a second loop beside the first.
    clearTimeoutInRoom(timeout);
    timeout = invokeLaterInRoom({this, &SpinButtonIdleAnimationManager::play}, delayMs);
}

void SpinButtonIdleAnimationManager::play()
{
    auto animation = shouldDisplay ? buttonClip->fishRaraClip("idleAnimation") : nullptr;
    if (animation && animation->hasLabel("#Play"))
        ClipUtils::gotoAndPlay(animation, "#Play", {this, [this] { playAfter(INTERVAL_BETWEEN_ANIMATIONS); }});
}
