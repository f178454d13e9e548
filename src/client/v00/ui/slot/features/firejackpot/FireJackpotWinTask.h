#pragma once

#include "common/tasks/AbstractTask.h"

class FireJackpot;
class FireJackpotRewardData;
class TaskSequence;

// Shows the rewards of fire jackpots that a spin has won, one after the other, once all their packages are there. A
// step that fails is left out.
class FireJackpotWinTask : public AbstractTask {
    CLASS()
public:
    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;
    void cancel() override;

    // Creates a sequence that goes on when a step fails, because the spin's flow waits for its end.
    UNLISTED static Ref<TaskSequence> createSequence(Text name);

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    // Null when there are none that are still to be shown.
    Ref<List<Ref<FireJackpotRewardData>>> findFireJackpotRewardData();
    void notifyTaskStarted();
    Ref<ITask> downloadPaksIfNeeded();
    void initOnFireJackpotPakLoaded(Ref<FireJackpot> fireJackpot);
    Ref<ITask> createFireJackpotRewardWinTask(Ref<FireJackpotRewardData> data);
    void notifyTaskCompleted();
    void onComplete();
    void dispose();

    Ref<TaskSequence> _tasks;
    Ref<List<Ref<FireJackpotRewardData>>> _fireJackpotRewardDataList;
};
