#pragma once

#include "common/tasks/AbstractTask.h"

class ITask;
class ExecutionContext;
class DisplayObject;
class LingoJackpotData;
class LingoJackpotView;
class TaskSequence;

// Shows the result of a spin for one lingo jackpot: its symbols fly from the reels to its view. When all symbols are
// complete, a mini-game or a popup follows and pays the prize, which the balance in the spin's response doesn't
// include.
class LingoJackpotTask : public AbstractTask {
    CLASS()
public:
    explicit LingoJackpotTask(Ref<LingoJackpotData> jackpotData);

    // Returns whether there is something to show. This isn't so if the data was already shown, which happens with
    // respins.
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
