#pragma once

#include "common/tasks/AbstractTask.h"

class ISlotReelsManager;
class SlotMachinePm;
class TaskSequence;

// Draws the lines of all payouts, the best one first, and leaves them there.
class PaylinesIntroTask : public AbstractTask {
    CLASS()
public:
    PaylinesIntroTask(Ref<SlotMachinePm> slotPm, Ref<ISlotReelsManager> slotReelsManager);

    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;
    // So many lines are only told apart on dark reels.
    bool shouldInstallDimmer();
    void cancel() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void playSound(int position, int lineCount);
    void showLine(int betLineNumber, int position);
    void onTaskComplete();

    Ref<SlotMachinePm> _slotPm;
    Ref<ISlotReelsManager> _slotReelsManager;
    Ref<TaskSequence> _tasks;
};
