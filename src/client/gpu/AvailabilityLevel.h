#pragma once

#include "common/tasks/ITask.h"
#include "runtime/Enum.h"

// How near a package is brought: into the cache, into memory, to the GPU, and there with the atlases that usually
// wait until a clip shows them.
class AvailabilityLevel : public Enum {
    CLASS()
public:
    static Constant<AvailabilityLevel> Disk, RAM, GPU, GPU_ForceLazy;
};

// A task that loads packages. A popup releases those of its tasks when it closes.
class IRaraPaksLoadingTask : public virtual ITask {
    INTERFACE()
    virtual Ref<List<Text>> raraPakUrls() = 0;
};
