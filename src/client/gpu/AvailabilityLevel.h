#pragma once

#include "common/tasks/ITask.h"
#include "runtime/Enum.h"

// How far a package is loaded: into the cache, into memory, or to the GPU. The pictures of a package are in large
// textures, its atlases. GPU_ForceLazy also uploads the lazy atlases, which are otherwise only uploaded when a clip
// shows them.
class AvailabilityLevel : public Enum {
    CLASS()
public:
    static Constant<AvailabilityLevel> Disk, RAM, GPU, GPU_ForceLazy;
};

// A task that loads packages. When a popup closes, it releases the packages that its tasks have loaded.
class IRaraPaksLoadingTask : public virtual ITask {
    INTERFACE()
    virtual Ref<List<Text>> raraPakUrls() = 0;
};
