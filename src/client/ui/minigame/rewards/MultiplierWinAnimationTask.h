#pragma once

#include "common/tasks/AbstractTask.h"

class TaskSequence;
class RaraClip;
class ITask;
class ExecutionContext;
class TickupHelper;

// Plays an animation of a view while the win is counted up. If there is a multiplier, the count first stops at the win
// without it. Then "multiplierClip" plays "#Show", "multiplierLabel" shows the multiplier, and the count continues to
// the full win.
class MultiplierWinAnimationTask : public AbstractTask {
    CLASS()
public:
    // `label` is the label from which the view plays. `tickup` counts up the win, and may be null.
    MultiplierWinAnimationTask(
        Ref<RaraClip> view, Text label, Ref<TickupHelper> tickup, double winAmount, int multiplier);
    void cancel() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    Ref<ITask> countTo(double amount);

    const Ref<RaraClip> _view;
    const Text _label;
    const Ref<TickupHelper> _tickup;
    const double _winAmount;
    const int _multiplier;
    Ref<TaskSequence> _steps;
};
