/*
 * Presents the fire jackpot rewards won in a spin, one after another. wantsToStart() collects the
 * rewards, and executeImpl() queues a start signal, the package downloads, a task for each reward
 * and a completion signal. When that sequence ends, onComplete() clears the state and reports
 * completion. Aspects can take over the individual steps, in which case the default code of that
 * step is skipped.
 */
#include "v00/ui/slot/features/firejackpot/FireJackpotWinTask.h"

#include "common/tasks/TaskRace.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "gpu/AvailabilityLevel.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "ui/fireJackpot/FireJackpot.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotRewardView.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotRewardWinTask.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotView.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotViewManager.h"
#include "v00/ui/slot/features/firejackpot/SlotRoomFireJackpotPm.h"
#include "v00/ui/slot/features/firejackpot/dollarBall/DollarBallSlotMachine.h"

using RewardTask = FireJackpotRewardWinTask;

static Ref<SlotRoomFireJackpotPm> model() { return SlotRoomFireJackpotPm::instance; }

static Ref<FireJackpotViewManager> views()
{
    return SlotRoomManager::instance->slotMainStage()->fireJackpotViewManager();
}

// The sequences skip failures, so that one failed step, such as a download, doesn't hold back the
// rewards that follow.
Ref<TaskSequence> FireJackpotWinTask::createSequence(Text name)
{
    auto tasks = make<TaskSequence>(name);
    tasks->setSkipsFailures(true);
    return tasks;
}

bool FireJackpotWinTask::wantsToStart(Ref<ExecutionContext> context)
{
    // An aspect that answers false has still answered: the condition tests whether there is a
    // result, and `*replaced` is its value. The list below is then not fetched.
    if (auto replaced = notifyAspect<"FireJackpotWinTask.wantsToStart", bool>(this, context))
        return *replaced;
    // Kept for executeImpl(), which doesn't look the rewards up again.
    _fireJackpotRewardDataList = findFireJackpotRewardData();
    return _fireJackpotRewardDataList && !_fireJackpotRewardDataList->isEmpty();
}

Ref<List<Ref<FireJackpotRewardData>>> FireJackpotWinTask::findFireJackpotRewardData()
{
    if (auto replaced = notifyAspect<"FireJackpotWinTask.findFireJackpotRewardData", Value>(this))
        return listOf<FireJackpotRewardData>(*replaced);
    auto data = model()->fireJackpotSpinData();
    // Spin data that was already presented gives null, so wantsToStart() refuses to show the same
    // win twice.
    return data && !data->wasPresented ? data->winningRewards : nullptr;
}

void FireJackpotWinTask::executeImpl(Ref<ExecutionContext> context)
{
    if (notifyAspect<"FireJackpotWinTask.executeImpl">(this, context))
        return;
    // Marked before anything runs, so the win counts as presented even if the task is cancelled
    // halfway.
    if (auto data = model()->fireJackpotSpinData())
        data->wasPresented = true;
    // The local reference keeps the sequence alive if it finishes inside execute(), where
    // onComplete() leads dispose() to clear _tasks.
    auto tasks = _tasks = createSequence("FireJackpotWinTask.executeImpl.tasks");
    tasks->appendMethod({this, &FireJackpotWinTask::notifyTaskStarted});
    // Queued ahead of the reward tasks, because they need the views that initOnPakLoaded()
    // completes.
    tasks->appendTask(downloadPaksIfNeeded());
    for (auto& data : presentIn(_fireJackpotRewardDataList))
        tasks->appendTask(createFireJackpotRewardWinTask(data));
    tasks->appendMethod({this, &FireJackpotWinTask::notifyTaskCompleted});
    // Connected before execute(), so that a sequence that finishes immediately is still noticed.
    tasks->getCompleteSignal()->addOnce(this, &FireJackpotWinTask::onComplete);
    // An aspect that takes over here finds the sequence built but not started. It has to run the
    // sequence itself, or onComplete() is never reached.
    if (!notifyAspect<"FireJackpotWinTask.before">(this))
        tasks->execute();
}

void FireJackpotWinTask::notifyTaskStarted()
{
    if (!notifyAspect<"FireJackpotWinTask.notifyTaskStarted">(this))
        model()->winTaskStartedSignal()->dispatch();
}

Ref<ITask> FireJackpotWinTask::downloadPaksIfNeeded()
{
    if (auto replaced = notifyAspect<"FireJackpotWinTask.downloadPaksIfNeeded", Ref<ITask>>(this))
        return *replaced;
    auto race = make<TaskRace>();
    auto popupPaks = make<List<Text>>();
    // Two rewards of the same jackpot queue its room package twice. That does no harm to the view,
    // since initOnPakLoaded() ignores a repeated call.
    for (auto& data : presentIn(_fireJackpotRewardDataList)) {
        auto view = views()->findJackpotViewById(data->fireJackpotId);
        auto jackpot = view ? view->fireJackpot() : nullptr;
        // A jackpot without a view has nothing to prepare, but its reward still gets a win task in
        // executeImpl().
        if (!jackpot)
            continue;
        if (jackpot->roomPakUrl) {
            auto loading = createSequence(nullptr);
            loading->appendTask(make<RaraPakAvailabilityTask>(jackpot->roomPakUrl, AvailabilityLevel::GPU));
            loading->appendMethod({this, &FireJackpotWinTask::initOnFireJackpotPakLoaded, jackpot});
            race->appendTask(loading);
        }
        if (jackpot->winPopupPakUrl)
            popupPaks->push(jackpot->winPopupPakUrl);
        // If both the jackpot and the reward name a popup package, both are requested, although
        // the popup prefers the reward's.
        if (auto reward = jackpot->getRewardByProgramName(data->programName); reward && reward->winPopupPakUrl)
            popupPaks->push(reward->winPopupPakUrl);
    }
    // If a popup's package can't be loaded, the jackpot's view still has to be completed.
    auto popups = createSequence(nullptr);
    popups->appendTask(RaraPakAvailabilityTask::getTaskRace(popupPaks, AvailabilityLevel::GPU));
    race->appendTask(popups);
    return race;
}

void FireJackpotWinTask::initOnFireJackpotPakLoaded(Ref<FireJackpot> fireJackpot)
{
    if (notifyAspect<"FireJackpotWinTask.initOnFireJackpotPakLoaded">(this, fireJackpot))
        return;
    // Looked up again after loading, because the view may have been destroyed in the meantime.
    if (auto view = views()->findJackpotViewById(fireJackpot->id))
        view->initOnPakLoaded();
}

Ref<ITask> FireJackpotWinTask::createFireJackpotRewardWinTask(Ref<FireJackpotRewardData> data)
{
    if (auto replaced = notifyAspect<"FireJackpotWinTask.createFireJackpotRewardWinTask", Ref<ITask>>(this, data))
        return *replaced;
    return make<RewardTask>(data);
}

void FireJackpotWinTask::notifyTaskCompleted()
{
    if (!notifyAspect<"FireJackpotWinTask.notifyTaskCompleted">(this))
        model()->winTaskCompletedSignal()->dispatch();
}

void FireJackpotWinTask::onComplete()
{
    if (notifyAspect<"FireJackpotWinTask.onComplete">(this))
        return;
    // Clearing comes first, so that a listener that starts this task again doesn't have its new
    // state wiped.
    dispose();
    dispatchComplete();
}

// Cancelling dispatches neither the completed signal nor this task's completion, and the spin
// stays marked as presented.
void FireJackpotWinTask::cancel()
{
    if (!notifyAspect<"FireJackpotWinTask.cancel">(this))
        dispose();
}

void FireJackpotWinTask::dispose()
{
    if (notifyAspect<"FireJackpotWinTask.dispose">(this))
        return;
    // _tasks is already null while the sequence is destroyed, so a nested call to dispose() can't
    // destroy it twice.
    DestroyUtils::destroy(std::exchange(_tasks, nullptr));
    _fireJackpotRewardDataList = nullptr;
}
