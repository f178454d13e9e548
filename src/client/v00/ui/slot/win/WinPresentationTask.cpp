/*
 * Runs the opening part of a win display as a sequence: take over the spin button, set the big win
 * text if needed, run the chosen parts, then lighten the reels unless the win is big. The end
 * comes either from the sequence, through onTaskComplete(), or from a click, through cancel().
 * Both go through dispose(), which gives back the button, hides the lines and clears _tasks. The
 * scale read at the start decides how the dimmer is treated throughout.
 */
#include "v00/ui/slot/win/WinPresentationTask.h"

#include "common/tasks/TaskRace.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinResult.h"
#include "data/slot/WinScale.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/controls/SlotMessageArea.h"
#include "v00/ui/slot/controls/SlotSpinButton.h"
#include "v00/ui/slot/reels/IReelsFrameView.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/PaylinesView.h"
#include "v00/ui/slot/win/FiveOfAKindTask.h"
#include "v00/ui/slot/win/PaylinesIntroTask.h"

static constexpr double kDimmerFadeSeconds = 0.5;

// Returns null while the player is leaving the room.
static Ref<ISlotMainStage> mainStage()
{
    return SlotRoomManager::instance ? SlotRoomManager::instance->slotMainStage() : nullptr;
}

static Ref<IPaylinesView> paylinesOf(const Ref<ISlotReelsManager>& reels)
{
    auto frame = reels->reelsFrameView();
    return frame ? frame->paylinesView() : nullptr;
}

static Ref<SpinResult> resultOf(const Ref<SlotMachinePm>& slotPm)
{
    return slotPm->roomState()->getCurrentSpinResult();
}

// Has to be created while a slot room is open, as the room manager is dereferenced here. The reels
// manager is kept, so the task stays with the reels of that room.
WinPresentationTask::WinPresentationTask(bool shouldPerformFiveOfAKind, bool shouldPerformPaylinesIntro)
    : _shouldPerformFiveOfAKind(shouldPerformFiveOfAKind), _shouldPerformPaylinesIntro(shouldPerformPaylinesIntro),
      _slotPm(SlotMachinePm::instance), _slotReelsManager(SlotRoomManager::instance->slotReelsManager())
{
}

bool WinPresentationTask::wantsToStart(Ref<ExecutionContext>)
{
    if (auto replaced = notifyAspect<"WinPresentationTask.wantsToStart", bool>(this))
        return *replaced;
    // Only the flags count. Whether a part has something to show is left to that part.
    return _shouldPerformFiveOfAKind || _shouldPerformPaylinesIntro;
}

void WinPresentationTask::executeImpl(Ref<ExecutionContext>)
{
    if (notifyAspect<"WinPresentationTask.executeImpl">(this))
        return;
    // Has to be set before _tasks, because createParts() and cancel() read it, and cancel() takes
    // a set _tasks as the sign that it is there.
    _winScale = resultOf(_slotPm)->getWinScale();

    auto tasks = _tasks = make<TaskSequence>("WinPresentationTask.executeImpl._tasks");
    tasks->setSkipsFailures(true);
    tasks->appendMethod({this, &WinPresentationTask::hijackSpinButton});
    if (_winScale->isBigOrAbove())
        tasks->appendMethod({this, &WinPresentationTask::updateMessageAreaText});
    tasks->appendTask(createParts());
    if (!_winScale->isBigOrAbove())
        tasks->appendMethod({this, &WinPresentationTask::uninstallDimmer});
    // Added before execute(), so that a sequence that completes at once is still noticed.
    tasks->getCompleteSignal()->addOnce(this, &WinPresentationTask::onTaskComplete);
    tasks->execute();
    // Uses the local reference, since onTaskComplete() may already have set _tasks to null.
    notifyAspect<"WinPresentationTask.after">(this, tasks);
}

Ref<ITask> WinPresentationTask::createParts()
{
    auto parts = make<TaskRace>("WinPresentationTask.executeImpl.race");
    bool dims = false;
    if (_shouldPerformFiveOfAKind) {
        auto fiveOfAKind = make<FiveOfAKindTask>(_slotPm, _slotReelsManager);
        dims = fiveOfAKind->wantsToStart();
        parts->appendTask(fiveOfAKind);
    }
    if (_shouldPerformPaylinesIntro) {
        auto intro = make<PaylinesIntroTask>(_slotPm, _slotReelsManager);
        // A big win darkens the reels for the intro however few lines there are. With only five of
        // a kind requested, the scale plays no part and that task's wantsToStart() decides.
        dims = dims || intro->shouldInstallDimmer() || _winScale->isBigOrAbove();
        parts->appendTask(intro);
    }
    // One step serves both parts, so the dimmer is installed once even if both call for it.
    if (dims)
        parts->appendMethod({this, &WinPresentationTask::installDimmer});
    return parts;
}

void WinPresentationTask::hijackSpinButton()
{
    if (!notifyAspect<"WinPresentationTask.hijackSpinButton">(this))
        mainStage()->spinButton()->setHijackSpinClick({this, &WinPresentationTask::onSpinButtonClicked});
}

void WinPresentationTask::updateMessageAreaText()
{
    if (!notifyAspect<"WinPresentationTask.updateMessageAreaText">(this))
        mainStage()->slotMessageArea()->setLocalizedText("big_win");
}

void WinPresentationTask::onSpinButtonClicked()
{
    if (notifyAspect<"WinPresentationTask.onSpinButtonClicked">(this))
        return;
    // cancel() doesn't report completion, so this is done here, after the cleanup. Listeners thus
    // find the button released and the lines hidden.
    cancel();
    dispatchComplete();
}

void WinPresentationTask::installDimmer()
{
    if (!notifyAspect<"WinPresentationTask.installDimmer">(this))
        _slotReelsManager->installDimmer(kDimmerFadeSeconds);
}

void WinPresentationTask::uninstallDimmer()
{
    // The flag lets the fade start only once, for example when a click cancels the task after the
    // sequence has already reached this step.
    if (!notifyAspect<"WinPresentationTask.uninstallDimmer">(this) && !std::exchange(_uninstalling, true))
        _slotReelsManager->uninstallDimmer(kDimmerFadeSeconds);
}

void WinPresentationTask::onTaskComplete()
{
    if (notifyAspect<"WinPresentationTask.onTaskComplete">(this))
        return;
    dispose();
    dispatchComplete();
}

void WinPresentationTask::cancel()
{
    // Without _tasks the task hasn't started or is already disposed of, so a repeated call does
    // nothing.
    if (notifyAspect<"WinPresentationTask.cancel">(this) || !_tasks)
        return;
    if (!_winScale->isBigOrAbove())
        uninstallDimmer();
    dispose();
}

void WinPresentationTask::dispose()
{
    if (notifyAspect<"WinPresentationTask.dispose">(this))
        return;
    // The stage or its button may be gone while the player leaves the room, but the lines and the
    // sequence below still need their cleanup.
    if (auto stage = mainStage(); stage && stage->spinButton())
        stage->spinButton()->setHijackSpinClick(nullptr);
    if (auto paylines = paylinesOf(_slotReelsManager))
        paylines->setVisible(false);
    // The field is cleared before the sequence is destroyed, so a cancel() called during that
    // returns early.
    DestroyUtils::destroy(std::exchange(_tasks, nullptr));
}
