/*
 * Takes the reels through one spin, from the start to the signal that all of them have stopped.
 * startSlotSpin() runs a sequence of tasks around startSlotSpinImpl(); the result may arrive
 * before that sequence ends, and then waits for it. After that come the task before the stop, the
 * request to stop with a delay for each reel, and the task after the stop. A quick stop can cut in
 * once the result is there. _phase, _resultArrived and startSlotSpinTask decide what a call may
 * do, and runThen() awaits one task at a time.
 */
#include "v00/ui/slot/reels/ReelsManagerBase.h"

#include "com/kelvark/CoreUtils.h"
#include "common/tasks/NoOpTask.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinResult.h"
#include "data/slot/spinproperties/SpinProperties.h"
#include "platform/log/Log.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/reels/StopReelsContext.h"
#include "v00/ui/slot/reels/reelView/SlotReelViewBase.h"
#include "v00/ui/slot/win/SlotVibrationHelper.h"

static constinit Log logger(ReelsManagerBase::record);

// ---- The start ----

void ReelsManagerBase::startSlotSpin()
{
    turn([this] { onSpinStarting(); });
    // Drops what is left of the previous spin, such as its timer or an unfinished task, before the
    // new sequence is stored.
    forgetSpin();

    try {
        // Stored before it is executed: while this field is set, a result or a quick stop that
        // comes in is held back.
        auto tasks = startSlotSpinTask = make<TaskSequence>();
        tasks->appendTask(createBeforeStartSlotSpinTask());
        tasks->appendMethod({this, &ReelsManagerBase::startSlotSpinImpl});
        tasks->appendTask(createAfterStartSlotSpinTask());
        tasks->getCompleteSignal()->addOnce(this, &ReelsManagerBase::onStartSlotSpinTaskCompleted);
        tasks->getErrorSignal()->addOnce(this, &ReelsManagerBase::onStartFailed);
        tasks->execute();
    } catch (const std::exception& error) {
        // An exception takes the same way as the error signal, so the spin goes on in both cases.
        onStartFailed(error.what());
    }
    // Sent after a failure handled above too, and possibly while the sequence is still running.
    _slotSpinTaskStarting->dispatch();
}

void ReelsManagerBase::forgetSpin()
{
    _resultArrived = false;
    _phase = _stopAfterStart = Phase::Resting;
    _minimalTimeBeforeStop_Timeout = clearTimeoutInRoom(_minimalTimeBeforeStop_Timeout);
    // Cancels the awaited task without running the step that was to follow it.
    abandonTask();
    startSlotSpinTask = DestroyUtils::destroy(startSlotSpinTask);
}

void ReelsManagerBase::cancelSpin()
{
    // Has to be read first, because forgetSpin() sets it to Resting.
    auto phase = _phase;
    forgetSpin();
    if (phase == Phase::Resting)
        return;
    clearAnticipationEffects();
    if (auto reels = as<SlotReelViewBase>(slotReelView()))
        reels->abandonSpin();
    // The reels were stopped midway, so they show the last known result again, or the opening
    // symbols if there is none yet.
    if (auto lastResult = slotPm->roomState()->getCurrentSpinResult())
        slotReelView()->setResult(lastResult);
    else
        slotReelView()->drawSymbolsForFirstTime();
}

Ref<ITask> ReelsManagerBase::createBeforeStartSlotSpinTask() { return make<NoOpTask>(); }

Ref<ITask> ReelsManagerBase::createAfterStartSlotSpinTask() { return make<NoOpTask>(); }

void ReelsManagerBase::startSlotSpinImpl()
{
    try {
        // Set before anything here can throw, so onStartFailed() can tell that this method has
        // already run and doesn't run it twice.
        _phase = Phase::Turning;
        spinStartTime = CoreUtils::getTimer2();
        _spinResult = nullptr;
        turn([this] { clearPreviousWinAnimations(); });
        slotReelView()->setSpinProperties(getSpinPropertiesForNextSpin());
        slotReelView()->startSpinAnimation();
        _spinStarted->dispatch();
    } catch (const Error& error) {
        logger.error("StartSlotSpin Found Error ---> {0}\n{1}", error.message(), error.stackText());
        throw;
    }
}

void ReelsManagerBase::onStartFailed(Text failure)
{
    logger.error("A task at the start of the reels failed: {0}", failure);
    // The failure came before the reels turned, so they are started without the rest of the
    // sequence.
    if (_phase == Phase::Resting)
        startSlotSpinImpl();
    onStartSlotSpinTaskCompleted();
}

void ReelsManagerBase::onStartSlotSpinTaskCompleted()
{
    // Has to be emptied first, or onSpinResultArrived() would go on waiting for the start.
    startSlotSpinTask = nullptr;
    // Runs the arrival a second time. The first one stopped at the check of the task, and
    // startSlotSpinImpl() may have emptied _spinResult since then, so it is read again.
    if (_resultArrived)
        onSpinResultArrived();
    // A stop asked for during the start is carried out now, and the exchange makes sure that it
    // happens only once.
    if (auto kindOfStop = std::exchange(_stopAfterStart, Phase::Resting); kindOfStop != Phase::Resting)
        stopAtOnce(kindOfStop);
}

Ref<SpinProperties> ReelsManagerBase::getSpinPropertiesForNextSpin() { return chosenSpinProperties(); }

Ref<SpinProperties> ReelsManagerBase::chosenSpinProperties()
{
    // Fast play without properties of its own falls back to the default ones.
    auto properties = slotPm->fastPlay() ? slotPm->fastSpinProperties() : nullptr;
    if (!properties)
        properties = slotPm->defaultSpinProperties();
    // A response of the server may have removed all spin properties.
    if (properties)
        _lastSpinProperties = properties;
    return _lastSpinProperties;
}

// ---- The result ----

void ReelsManagerBase::onSpinResultArrived()
{
    _resultArrived = true;
    // An error may have prevented the reels from starting, so the last result is still there.
    if (_phase == Phase::Resting && !startSlotSpinTask)
        startSlotSpinImpl();
    // Read after the possible start above, because startSlotSpinImpl() empties _spinResult.
    _spinResult = slotPm->roomState()->getCurrentSpinResult();
    if (startSlotSpinTask)
        return;
    // Emptied first, so the task of the previous spin can't run again if no new one is made.
    preStopTask = nullptr;
    turn([this] { preStopTask = createPreStopTask(); });
    runThen(preStopTask, {this, &ReelsManagerBase::processSpinResult});
}

void ReelsManagerBase::processSpinResult()
{
    // Only this kind of reel view gets its minimal spin time and the delays of its reels from the
    // manager; others get just the result.
    if (is<ClassicSpinReelView>(slotReelView())) {
        stopReelsWithDelays();
        return;
    }
    slotReelView()->beforeStoppingReels(_spinResult);
    slotReelView()->stopReels(make<StopReelsContext>(_spinResult));
}

void ReelsManagerBase::stopReelsWithDelays()
{
    // With a minimum of 2000 ms and a start 1400 ms ago, the stop waits for another 600 ms. After
    // 2300 ms the value is -300, and the reels stop right away.
    int remaining = computeMinimalSpinTimeBeforeStop() - (CoreUtils::getTimer2() - spinStartTime);
    if (remaining <= 0) {
        stopReelsImpl();
        return;
    }
    clearTimeoutInRoom(_minimalTimeBeforeStop_Timeout);
    _minimalTimeBeforeStop_Timeout = invokeLaterInRoom({this, &ReelsManagerBase::stopReelsImpl}, remaining);
}

int ReelsManagerBase::computeMinimalSpinTimeBeforeStop() { return chosenSpinProperties()->minimalSpinTime; }

// ---- The stop ----

void ReelsManagerBase::stopReelsImpl()
{
    _minimalTimeBeforeStop_Timeout = clearTimeoutInRoom(_minimalTimeBeforeStop_Timeout);
    // A quick stop has already sent its own request with its own delays, and a regular one mustn't
    // follow it.
    if (!quickStopping())
        requestStop();
}

void ReelsManagerBase::quickStopReels() { stopAtOnce(Phase::QuickStopping); }

void ReelsManagerBase::stopSingleReelGroup() { stopAtOnce(Phase::SingleReelStopping); }

void ReelsManagerBase::stopAtOnce(Phase kindOfStop)
{
    // Before the result is there the reels have nothing to stop on, so the call is dropped, not
    // remembered.
    if (!_resultArrived)
        return;
    if (startSlotSpinTask) {
        // Remembered until onStartSlotSpinTaskCompleted() carries it out.
        _stopAfterStart = kindOfStop;
        return;
    }
    if (_phase == Phase::Resting)
        return;
    _minimalTimeBeforeStop_Timeout = clearTimeoutInRoom(_minimalTimeBeforeStop_Timeout);
    // Depends on the order of the values of Phase: a later call can raise the kind of stop but not
    // lower it.
    _phase = std::max(_phase, kindOfStop);
    turn([this] { clearAnticipationEffects(); });
    requestStop();
}

void ReelsManagerBase::requestStop()
{
    // Without delays, all reels stop at once.
    Ref<List<int>> delays;
    turn([&] { delays = computeReelStopDelays(); });
    slotReelView()->stopReels(make<StopReelsContext>(_spinResult, delays, getShouldLockedGroupStopNextWithDelay()));
}

Ref<List<int>> ReelsManagerBase::computeReelStopDelays()
{
    auto delays = make<List<int>>();
    // All visible reels have to stop, however many reels the result has.
    int reelCount = std::max(getReelCount(), _spinResult ? _spinResult->getReelCount() : 0);
    // The kind of stop counts before the anticipation. In a regular stop with anticipation on
    // reels 2 to 4, reels 0 and 1 get regular delays and the other three get anticipation delays.
    for (int reel = 0; reel < reelCount; ++reel) {
        if (_phase == Phase::QuickStopping)
            delays->push(getQuickStopStopDelay(reel));
        else if (_phase == Phase::SingleReelStopping)
            delays->push(getSingleReelStopDelays(reel));
        else if (isSpinHasAnticipation() && isPartOfAnticipationReels(reel))
            delays->push(getAnticipationStopDelay(reel));
        else
            delays->push(getRegularStopDelay(reel));
    }
    return delays;
}

Ref<SpinPropertiesStopDelays> ReelsManagerBase::getStopDelays()
{
    auto delays = chosenSpinProperties()->stopDelays;
    return delays ? delays : make<SpinPropertiesStopDelays>();
}

int ReelsManagerBase::getRegularStopDelay(int reelNumber)
{
    return StopReelsContext::delayOf(getStopDelays()->regular, reelNumber);
}

int ReelsManagerBase::getAnticipationStopDelay(int reelNumber)
{
    return StopReelsContext::delayOf(getStopDelays()->anticipation, reelNumber);
}

int ReelsManagerBase::getQuickStopStopDelay(int reelNumber)
{
    return StopReelsContext::delayOf(getStopDelays()->quickStop, reelNumber);
}

int ReelsManagerBase::getSingleReelStopDelays(int reelNumber)
{
    // A machine that uses stopSingleReelGroup() has to supply these delays itself.
    if (auto replaced = notifyAspect<"ReelsManagerBase.getSingleReelStopDelays", int>(this, reelNumber))
        return *replaced;
    throw Error("Method must be implemented in sub-class");
}

void ReelsManagerBase::onAllReelsStopped()
{
    if (notifyAspect<"ReelsManagerBase.onAllReelsStopped">(this))
        return;
    // Read before the phase is reset, since the answer is needed at the end of the method.
    bool stoppedOnQuickStop = quickStopping();
    _phase = Phase::Resting;
    _minimalTimeBeforeStop_Timeout = clearTimeoutInRoom(_minimalTimeBeforeStop_Timeout);
    turn([this] { clearAnticipationEffects(); });
    postStopTask = nullptr;
    turn([this] { postStopTask = createPostStopTask(); });
    // The signal waits for the task after the stop, or goes out at once if there is none to run.
    runThen(postStopTask, {_allSlotReelsStopped.get(), &Signal<>::dispatchInTurns});
    performOnAllReelsStopped(stoppedOnQuickStop);
}

void ReelsManagerBase::performOnAllReelsStopped(bool stoppedOnQuickStop)
{
    if (notifyAspect<"ReelsManagerBase.performOnAllReelsStopped">(this))
        return;
    if (stoppedOnQuickStop)
        vibrate(VibrationEvent::AllReelsStoppedOnQuickStop);
}

// ---- The machine's tasks before and after the stop ----

void ReelsManagerBase::runThen(const Ref<ITask>& task, Function<void()> next)
{
    // A quick stop can stop the reels while the task before the stop is still running.
    abandonTask();
    bool starts = false;
    // A task that is missing or doesn't want to start leaves this false, and the next step runs
    // directly.
    turn([&] { starts = task && task->wantsToStart(); });
    if (!starts) {
        next();
        return;
    }
    // Both fields and the listeners are set before execute(), because a task may end within that
    // call.
    _awaitedTask = task;
    _afterTask = next;
    task->getCompleteSignal()->add(this, &ReelsManagerBase::onTaskEnded);
    task->getErrorSignal()->add(this, &ReelsManagerBase::onTaskFailed);
    try {
        task->execute();
    } catch (const std::exception& error) {
        if (_awaitedTask == task)
            onTaskFailed(error.what());
        throw;
    }
}

void ReelsManagerBase::onTaskFailed(Text failure)
{
    // A failed task doesn't hold up the spin; the next step follows as if the task had completed.
    logger.error("A task at the stop of the reels failed: {0}", failure);
    onTaskEnded();
}

void ReelsManagerBase::onTaskEnded()
{
    // The fields are already empty when the next step runs, so that step can await a task of its
    // own.
    if (auto next = stopAwaitingTask())
        next();
}

void ReelsManagerBase::abandonTask()
{
    // A copy is needed because stopAwaitingTask() empties the field. The listeners are gone before
    // cancel(), so signals sent by the cancelling can't start the next step.
    auto task = _awaitedTask;
    if (stopAwaitingTask())
        task->cancel();
}

// Returns the step that was to follow and leaves it to the caller whether to run it: onTaskEnded()
// does, while abandonTask() and destroy() drop it.
Function<void()> ReelsManagerBase::stopAwaitingTask()
{
    if (auto task = std::exchange(_awaitedTask, nullptr)) {
        if (auto completed = task->getCompleteSignal())
            completed->remove(this, &ReelsManagerBase::onTaskEnded);
        if (auto failed = task->getErrorSignal())
            failed->remove(this, &ReelsManagerBase::onTaskFailed);
    }
    return std::exchange(_afterTask, nullptr);
}
