#pragma once

#include "common/tasks/AbstractTask.h"

class ISlotReelsManager;
class RaraClip;
class SlotMachinePm;
class TaskSequence;

// Celebrates a payout that has a symbol on every reel, even if the machine has more or fewer than five.
class FiveOfAKindTask : public AbstractTask {
    CLASS()
public:
    FiveOfAKindTask(Ref<SlotMachinePm> slotPm, Ref<ISlotReelsManager> slotReelsManager);

    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;
    void cancel() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void playSound();
    void onTaskComplete();
    void dispose();

    Ref<SlotMachinePm> _slotPm;
    Ref<ISlotReelsManager> _slotReelsManager;
    Ref<RaraClip> _clip;
    Ref<TaskSequence> _tasks;
};
