/*
 * Lights up the lines of the current spin's payouts one after another, with sounds if the win is
 * big. executeImpl builds a single sequence of sounds, lines and delays, whose pace depends on the
 * number of payouts. When it ends, onTaskComplete cleans up and reports completion. A task serves
 * for one run, because cancel also drops the references that the other methods need.
 */
#include "v00/ui/slot/win/PaylinesIntroTask.h"

#include "common/tasks/TaskSequence.h"
#include "common/utils/DestroyUtils.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SpinResultFeatures.h"
#include "data/slot/WinScale.h"
#include "v00/data/slot/SlotSoundRole.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/reels/IReelsFrameView.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/PaylinesView.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

static Ref<IPaylinesView> paylinesOf(const Ref<ISlotReelsManager>& reels)
{
    auto frame = reels->reelsFrameView();
    return frame ? frame->paylinesView() : nullptr;
}

static Ref<SpinResult> resultOf(const Ref<SlotMachinePm>& slotPm)
{
    return slotPm->roomState()->getCurrentSpinResult();
}

PaylinesIntroTask::PaylinesIntroTask(Ref<SlotMachinePm> slotPm, Ref<ISlotReelsManager> slotReelsManager)
    : _slotPm(slotPm), _slotReelsManager(slotReelsManager)
{
}

// executeImpl relies on this check, as it uses the view of the lines without testing it for null.
bool PaylinesIntroTask::wantsToStart(Ref<ExecutionContext>) { return bool(paylinesOf(_slotReelsManager)); }

bool PaylinesIntroTask::shouldInstallDimmer() { return resultOf(_slotPm)->getPayoutSpinResultFeatures()->size() >= 5; }

void PaylinesIntroTask::executeImpl(Ref<ExecutionContext>)
{
    auto payouts = resultOf(_slotPm)->getPayoutSpinResultFeatures();
    int count = payouts->size();
    // The lines share this time equally: 4 lines follow each other every 200 ms, 5 lines every 260
    // ms and 20 lines every 100 ms. Without payouts, the loop doesn't run, so there is no division
    // by zero.
    int totalTime = count <= 4 ? 800 : count <= 10 ? 1300 : count <= 19 ? 1400 : 2000;
    paylinesOf(_slotReelsManager)->setVisible(true);

    auto tasks = _tasks = make<TaskSequence>();
    for (int position = 0; position < count; ++position) {
        // Up to nine lines have a sound each. From ten on, one sound at the start stands for the
        // whole group.
        if (count < 10 || position == 0)
            tasks->appendMethod({this, &PaylinesIntroTask::playSound, position, count});
        tasks->appendMethod({this, &PaylinesIntroTask::showLine, payouts[position]->betLineNumber, position});
        tasks->appendFrameDelay(totalTime / count);
    }
    tasks->appendFrameDelay(count == 1 ? 0 : count <= 4 ? 300 : 400);
    tasks->getCompleteSignal()->addOnce(this, &PaylinesIntroTask::onTaskComplete);
    tasks->forwardErrorTo(this);
    tasks->execute();
}

void PaylinesIntroTask::playSound(int position, int lineCount)
{
    if (!resultOf(_slotPm)->getWinScale()->isBigOrAbove())
        return;
    // For fewer than ten lines, the role ends with the position, counted from 0. Twelve lines use
    // GroupingPaylines10.
    Text role = lineCount < 10 ? Text(SlotSoundRole::SinglePayline) + position
        : lineCount < 20       ? SlotSoundRole::GroupingPaylines10
                               : SlotSoundRole::GroupingPaylines20;
    SlotSoundPlayer::instance()->playSound(role);
}

void PaylinesIntroTask::showLine(int betLineNumber, int position)
{
    // A bet line without a view is skipped, but its delay in the sequence remains.
    if (auto line = paylinesOf(_slotReelsManager)->getPaylineByBetLineNumber(betLineNumber))
        line->show(position);
}

void PaylinesIntroTask::onTaskComplete()
{
    // Destroys the sequence before listeners hear of the completion.
    cancel();
    dispatchComplete();
}

void PaylinesIntroTask::cancel()
{
    DestroyUtils::destroy(std::exchange(_tasks, nullptr));
    _slotPm = nullptr;
    _slotReelsManager = nullptr;
}
