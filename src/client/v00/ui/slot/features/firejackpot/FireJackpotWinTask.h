#pragma once

#include "common/tasks/AbstractTask.h"

class FireJackpot;
class FireJackpotRewardData;
class TaskSequence;

// Displays the fire jackpot rewards that a spin has won, one after the other, after loading all their packages. A step
// that fails is skipped.
class FireJackpotWinTask : public AbstractTask {
    CLASS()
public:
    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;
    void cancel() override;

    // Creates a sequence that continues when a step fails, because the spin waits for its end.
    UNLISTED static Ref<TaskSequence> createSequence(Text name);

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    // Returns the rewards that haven't been displayed yet, or null if there are none.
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
