/*
 * Runs one announcement of extra free spins as a sequence: wait, darken the reels and show the
 * panel's clip, play it, then remove it and brighten the reels. The panel supplies the clip and
 * the timings, the task the order. While the clip plays, its event makes the panel raise the
 * displayed count. The normal end and an early cancel both go through cancel(), which also calls
 * hidePanel().
 */
#include "v00/ui/slot/freespins/FreeSpinsRetriggerTask.h"

#include "common/gui/GuiUtils.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/DestroyUtils.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SpinResultFeatures.h"
#include "starpak/ui/RaraClip.h"
#include "v00/data/slot/SlotSoundRole.h"
#include "v00/ui/slot/freespins/FreeSpinsRetriggerPanel.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/WinPaintLayer.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

static constexpr const char* kInnerAnimationRequest = "innerAnimationRequest";

FreeSpinsRetriggerTask::FreeSpinsRetriggerTask(
    Ref<SpinResult> spinResult, Ref<ISlotReelsManager> reelsManager, Ref<IFreeSpinsRetriggerPanel> panel)
    : _spinResult(spinResult), _reelsManager(reelsManager), _panel(panel)
{
}

// An explicit addition takes precedence over a newly won round: a result with an addition of 5 and
// a free spins count of 10 gives 5, not 15.
int FreeSpinsRetriggerTask::spinsWonBy(Ref<SpinResult> spinResult)
{
    if (auto extra = spinResult->feature<FreeSpinsExtraSpinsSpinResultFeature>())
        return extra->addition;
    auto again = spinResult->feature<FreeSpinsSpinResultFeature>();
    return again ? again->freeSpinsCount : 0;
}

void FreeSpinsRetriggerTask::executeImpl(Ref<ExecutionContext>)
{
    if (_panel && spinsWonBy(_spinResult) > 0) {
        _panel->prepareComponent(_spinResult);
        _clip = _panel->component();
    }
    if (!_clip)
        return dispatchComplete();
    _steps = make<TaskSequence>();
    _steps->appendFrameDelay(_panel->delayBeforePanelIsShown());
    _steps->appendMethod({this, &FreeSpinsRetriggerTask::showPanel});
    _steps->appendClipPlay(_clip, "#Show");
    _steps->appendMethod({this, &FreeSpinsRetriggerTask::hidePanel});
    // Releases the steps when they are done, because they refer to this task.
    _steps->getCompleteSignal()->addOnce(this, &FreeSpinsRetriggerTask::cancel);
    _steps->getCompleteSignal()->addOnce(this, &FreeSpinsRetriggerTask::dispatchComplete);
    _steps->forwardErrorTo(this);
    _steps->execute();
}

void FreeSpinsRetriggerTask::showPanel()
{
    _reelsManager->installDimmer(_panel->dimmerFadeInDuration());
    _reelsManager->getWinPaintLayer()->addOnCenter(_clip);
    _clip->addEventListener(kInnerAnimationRequest, {this, &FreeSpinsRetriggerTask::onInnerAnimationRequest});
    SlotSoundPlayer::instance()->playSound(SlotSoundRole::FreeSpinRetrigger);
}

void FreeSpinsRetriggerTask::onInnerAnimationRequest() { _panel->performOnInnerAnimationRequest(); }

void FreeSpinsRetriggerTask::hidePanel()
{
    // Taking the clip out of the field makes a second call do nothing. The sequence calls this as
    // its last step, and cancel() calls it again at the end.
    auto clip = std::exchange(_clip, nullptr);
    if (!clip)
        return;
    clip->removeEventListener(kInnerAnimationRequest, {this, &FreeSpinsRetriggerTask::onInnerAnimationRequest});
    // A clip without a parent was not shown yet, as when the task is cancelled during the delay,
    // so there is no dimmer to take away either.
    if (!clip->parent())
        return;
    clip->removeFromParent();
    _reelsManager->uninstallDimmer(_panel->dimmerFadeOutDuration());
}

void FreeSpinsRetriggerTask::cancel()
{
    _steps = DestroyUtils::destroy(_steps);
    hidePanel();
}
