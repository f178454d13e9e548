#pragma once

#include "common/tasks/AbstractTask.h"

class ITask;
class ExecutionContext;
class DisplayObject;
class LingoJackpotData;
class LingoJackpotView;
class TaskSequence;

// For one of them: its symbols fly from the reels to its view. When all are complete, its mini-game follows, which pays
// its own prize; or else its popup. The balance in the spin's answer lacks either.
class LingoJackpotTask : public AbstractTask {
    CLASS()
public:
    explicit LingoJackpotTask(Ref<LingoJackpotData> jackpotData);

    // Not for data that were shown already, as they are with a respin.
    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;
    void cancel() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    Ref<ITask> createFlights();
    void removeFlying();
    void appendWin(Ref<TaskSequence> tasks);

    const Ref<LingoJackpotData> _jackpotData;
    const Ref<LingoJackpotView> _view;
    Ref<TaskSequence> _tasks;
    const Ref<List<Ref<DisplayObject>>> _flying = make<List<Ref<DisplayObject>>>();
};
