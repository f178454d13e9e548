#pragma once

#include "common/tasks/AbstractTask.h"

// Brings the atlases of a registered package to the GPU, or the one of that name.
class PakGPULoadTask : public AbstractTask {
    CLASS()
public:
    PakGPULoadTask(Text id, Text pakName, bool skipLazyDefinitions, bool async, Text atlasName = nullptr);

protected:
    void executeImpl(Ref<ExecutionContext> context) override;
};
