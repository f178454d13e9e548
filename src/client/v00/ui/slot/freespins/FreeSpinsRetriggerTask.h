#pragma once

#include "common/tasks/AbstractTask.h"

class IFreeSpinsRetriggerPanel;
class ISlotReelsManager;
class RaraClip;
class SpinResult;
class TaskSequence;

// Announces additional free spins with the machine's panel over the darkened reels. If the last free spin hasn't won
// any, the task completes at once.
class FreeSpinsRetriggerTask : public AbstractTask {
    CLASS()
public:
    FreeSpinsRetriggerTask(
        Ref<SpinResult> spinResult, Ref<ISlotReelsManager> reelsManager, Ref<IFreeSpinsRetriggerPanel> panel);
    // Returns how many free spins the result of a free spin adds.
    static int spinsWonBy(Ref<SpinResult> spinResult);
    void cancel() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void showPanel();
    void hidePanel();
    void onInnerAnimationRequest();

    const Ref<SpinResult> _spinResult;
    const Ref<ISlotReelsManager> _reelsManager;
    const Ref<IFreeSpinsRetriggerPanel> _panel;
    Ref<RaraClip> _clip;
    Ref<TaskSequence> _steps;
};
