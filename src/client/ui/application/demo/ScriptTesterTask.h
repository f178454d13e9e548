#pragma once

#include "common/tasks/AbstractTask.h"

// Downloads a package of test scripts again, which also runs them. Unless completeOnSuccess is true, the task never
// completes, so that the scripts run instead of the game.
class ScriptTesterTask : public AbstractTask {
    CLASS()
public:
    static constexpr const char* DEFAULT_URL = "gpu/core/application/rara-script-tester.starpak_ctex.android.starpak";
    static inline bool SHOULD_RUN = false;
    // Returns the task if SHOULD_RUN or "ScriptTesterTask.shouldRun" in the application's store is true, and otherwise
    // a task that does nothing.
    static Ref<ITask> getTask();

    explicit ScriptTesterTask(bool completeOnSuccess = false) : completeOnSuccess(completeOnSuccess) {}

    Text url = DEFAULT_URL;
    const bool completeOnSuccess;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void fetch();
};
