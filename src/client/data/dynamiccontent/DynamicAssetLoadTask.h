#pragma once

#include "gpu/RaraPakAvailabilityTask.h"

// Loads the package of a dynamic asset. The game can do without such a package, so if it can't be loaded, the task
// completes anyway and doesn't ask the player to retry. If the package is only downloaded to the disk, nobody needs it
// yet. So the task completes if the download stalls for a few seconds, and the download continues.
class DynamicAssetLoadTask : public RaraPakAvailabilityTask {
    CLASS()
public:
    DynamicAssetLoadTask(Text url, Ref<AvailabilityLevel> level) : RaraPakAvailabilityTask(url, level) {}
    // Creates a task that loads the package with this address. If it is one of the application's own packages or
    // replaces one, the result is an ordinary RaraPakAvailabilityTask, which fails if the package can't be loaded.
    static Ref<RaraPakAvailabilityTask> createFor(Text url, Ref<AvailabilityLevel> level);

    void dispatchError(Text failureText = "") override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;
    void dispatchProgress(double progress) override;

private:
    void waitForProgress();
    void stopWaiting();

    unsigned _timeoutId = 0;
};
