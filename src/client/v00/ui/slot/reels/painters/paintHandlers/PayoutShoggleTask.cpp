/*
 * Steps through the payouts in a cycle. playNextWin() picks the next index or ends the task,
 * playCurrentWin() runs the factory's task in a new timeline, and the completion of that timeline
 * leads back to playNextWin(). Aspects can replace many of the steps through the notifyAspect()
 * calls. dispose() gives up the payouts, so an instance is good for one run.
 */
#include "v00/ui/slot/reels/painters/paintHandlers/PayoutShoggleTask.h"

#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SpinResultFeatures.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/controls/SlotSpinButton.h"
#include "v00/ui/slot/win/WinSoundPlaybackHelper.h"

PayoutShoggleTask::PayoutShoggleTask(
    Ref<SpinResult> spinResult, bool shouldLoop, Ref<IPayoutShoggleAnimationFactoryTask> factory)
    : _payouts(spinResult->getPayoutSpinResultFeatures()), _slotPm(SlotMachinePm::instance), _factory(factory),
      _shouldLoop(shouldLoop)
{
}

bool PayoutShoggleTask::wantsToStart(Ref<ExecutionContext>)
{
    if (auto replaced = notifyAspect<"PayoutShoggleTask.wantsToStart", bool>(this))
        return *replaced;
    // executeImpl() sorts the list without a null check and relies on this one.
    return _payouts && !_payouts->isEmpty();
}

Ref<PayoutSpinResultFeature> PayoutShoggleTask::getCurrentPayout(int index)
{
    if (auto replaced = notifyAspect<"PayoutShoggleTask.getCurrentPayout", Ref<PayoutSpinResultFeature>>(this, index))
        return *replaced;
    return _payouts[index];
}

void PayoutShoggleTask::executeImpl(Ref<ExecutionContext>)
{
    // The indexes refer to the sorted list, so it must be sorted before the first payout is
    // chosen.
    _payouts->sort(PayoutSpinResultFeature::compareDesc);
    playNextWin();
}

void PayoutShoggleTask::playNextWin()
{
    if (notifyAspect<"PayoutShoggleTask.playNextWin">(this))
        return;
    if (_payouts->isEmpty() || !shouldPlayNext()) {
        onTaskComplete();
        return;
    }
    // The index starts at -1. With three payouts, the calls play 0, 1 and 2, and the fourth call
    // gets 3 and goes on to decide about another round.
    if (++_currentIndex < _payouts->size()) {
        playCurrentWin();
        return;
    }
    if (!afterAllPayoutsWereShown())
        return;
    _currentIndex = 0;
    // The flag is still set here only if the whole round ended within the execute() call of payout
    // 0. Starting the next round directly would then nest the calls ever deeper.
    if (_isStartingPass)
        _nextPass = invokeLaterInRoom({this, &PayoutShoggleTask::playCurrentWin}, 1);
    else
        playCurrentWin();
}

void PayoutShoggleTask::playCurrentWin()
{
    // The index and the timeline are kept in locals because execute() can move on to another
    // payout, or end the task, before it returns.
    int index = _currentIndex;
    auto timeline = _currentTimeline = make<TaskSequence>();
    try {
        timeline->appendTask(_factory->createAnimationTask(this, index));
    } catch (const std::exception& error) {
        dispatchError(Error::from(error).message());
        throw;
    }
    // A timeline without any duration completes inside execute(), so the listener must be added
    // first.
    timeline->getCompleteSignal()->addOnce(this, &PayoutShoggleTask::onPayoutDisplayComplete);
    timeline->forwardErrorTo(this);

    // The flag stays set when payout 0 ends at once and payout 1 is started from within its
    // execute() call.
    _isStartingPass = _isStartingPass || index == 0;
    timeline->execute();
    _isStartingPass = false;
    notifyAspect<"PayoutShoggleTask.playNextWin.after">(this, index, timeline);
}

bool PayoutShoggleTask::shouldPlayNext()
{
    if (auto replaced = notifyAspect<"PayoutShoggleTask.shouldPlayNext", bool>(this))
        return *replaced;
    return !_slotPm->isAutoSpinActive() || WinSoundPlaybackHelper::instance->isWinSoundStillPlaying();
}

bool PayoutShoggleTask::afterAllPayoutsWereShown()
{
    if (auto replaced = notifyAspect<"PayoutShoggleTask.afterAllPayoutsWereShown", bool>(this))
        return *replaced;
    if (!shouldStopNow())
        return true;
    onTaskComplete();
    return false;
}

bool PayoutShoggleTask::shouldStopNow()
{
    if (auto replaced = notifyAspect<"PayoutShoggleTask.shouldStopNow", bool>(this))
        return *replaced;
    // Only the next spin ends the loop. So there is no loop if a respin has to follow, or if the player can't start a
    // spin.
    return !_shouldLoop || _slotPm->isAutoSpinActive() || _slotPm->isRespinRequiredByCurrentRoomState()
        || !SlotRoomManager::instance->slotMainStage()->spinButton()->enabled();
}

void PayoutShoggleTask::onPayoutDisplayComplete()
{
    if (!notifyAspect<"PayoutShoggleTask.onPayoutDisplayComplete">(this))
        playNextWin();
}

void PayoutShoggleTask::onTaskComplete()
{
    if (notifyAspect<"PayoutShoggleTask.onTaskComplete">(this))
        return;
    // Cleaning up first means that listeners of the completion find no timer or timeline left.
    // cancel() cleans up too, but reports no completion.
    dispose();
    dispatchComplete();
}

void PayoutShoggleTask::cancel()
{
    if (!notifyAspect<"PayoutShoggleTask.cancel">(this))
        dispose();
}

void PayoutShoggleTask::dispose()
{
    if (notifyAspect<"PayoutShoggleTask.dispose">(this))
        return;
    // The timer and the timeline must end before the payouts are dropped, because their callbacks
    // would use the list.
    _nextPass = clearTimeoutInRoom(_nextPass);
    DestroyUtils::destroy(std::exchange(_currentTimeline, nullptr));
    _payouts = nullptr;
}
