#pragma once

#include "common/tasks/AbstractTask.h"

class TaskSequence;
class RaraClip;
class ITask;
class ExecutionContext;
class TickupHelper;

// Plays a view while the win is counted up. With a multiplier, the count first stops short of it: the view's
// "multiplierClip" then plays "#Show" with its "multiplierLabel", and the count goes on.
class MultiplierWinAnimationTask : public AbstractTask {
    CLASS()
public:
    // The counter may be null.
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
