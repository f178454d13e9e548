#pragma once

#include "common/tasks/AbstractTask.h"

class ISlotReelsManager;
class SlotMachinePm;
class TaskSequence;

// Shows the lines of all payouts one after the other, the best one first. They stay visible.
class PaylinesIntroTask : public AbstractTask {
    CLASS()
public:
    PaylinesIntroTask(Ref<SlotMachinePm> slotPm, Ref<ISlotReelsManager> slotReelsManager);

    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;
    // Returns true if there are so many lines that they can only be distinguished on darkened reels.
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
