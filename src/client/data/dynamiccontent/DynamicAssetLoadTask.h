#pragma once

#include "gpu/RaraPakAvailabilityTask.h"

// Loads the package of a dynamic asset. The game can do without such a package, so if it can't be loaded, the task
// completes anyway and doesn't ask the player to retry.
class DynamicAssetLoadTask : public RaraPakAvailabilityTask {
    CLASS()
public:
    DynamicAssetLoadTask(Text url, Ref<AvailabilityLevel> level) : RaraPakAvailabilityTask(url, level) {}
    // Creates a task that loads this package. It is an ordinary task if the package doesn't belong to a dynamic asset
    // or if it replaces one of the application's own.
    static Ref<RaraPakAvailabilityTask> createFor(Text url, Ref<AvailabilityLevel> level);

    void dispatchError(Text failureText = "") override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;
};
