#pragma once

#include "common/tasks/AbstractTask.h"

// Fetches a package of test scripts anew, and so runs them. In place of the game, unless it is to complete.
class ScriptTesterTask : public AbstractTask {
    CLASS()
public:
    static constexpr const char* DEFAULT_URL = "gpu/core/application/rara-script-tester.starpak_ctex.android.starpak";
    static inline bool SHOULD_RUN = false;
    // One that does nothing, unless that switch or the store's "ScriptTesterTask.shouldRun" is on.
    static Ref<ITask> getTask();

    explicit ScriptTesterTask(bool completeOnSuccess = false) : completeOnSuccess(completeOnSuccess) {}

    Text url = DEFAULT_URL;
    const bool completeOnSuccess;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void fetch();
};
