#pragma once

#include "common/tasks/AbstractTask.h"
#include "platform/display/Container.h"

class Stage;

// The empty object with which the GPU stage is started. The game's screens aren't in it, but in the virtual stage,
// which is next to it.
class OrvixGpuRoot : public Container {
    CLASS()
public:
    static inline Ref<OrvixGpuRoot> instance;
    OrvixGpuRoot();
};

// Starts the GPU stage, and from then on keeps it as large as the native stage.
class GpuInitTask : public AbstractTask {
    CLASS()
public:
    explicit GpuInitTask(Ref<Stage> nativeStage) : _nativeStage(std::move(nativeStage)) {}

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void onNativeResize();
    void resize(double width, double height);
    void onRootCreated();

    Ref<Stage> _nativeStage;
    unsigned _resizeId = 0;
    int _startTime = 0;
};
