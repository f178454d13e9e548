#pragma once

#include "gpu/RaraPakAvailabilityTask.h"

// Loads the package of scheduled content beside those that the start, the lobby or a room can't do without. It
// completes also when the package can't be had, and asks the player nothing: the screen comes without that content.
class DynamicAssetLoadTask : public RaraPakAvailabilityTask {
    CLASS()
public:
    DynamicAssetLoadTask(Text url, Ref<AvailabilityLevel> level) : RaraPakAvailabilityTask(url, level) {}
    // For any other package it gives an ordinary task, also for one that takes the place of the program's own.
    static Ref<RaraPakAvailabilityTask> createFor(Text url, Ref<AvailabilityLevel> level);

    void dispatchError(Text failureText = "") override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;
};
