#pragma once

#include "common/tasks/AbstractTask.h"
#include "platform/display/Container.h"

class Stage;

// What the GPU stage is started with. The screens stand beside it, on the virtual stage.
class OrvixGpuRoot : public Container {
    CLASS()
public:
    static inline Ref<OrvixGpuRoot> instance;
    OrvixGpuRoot();
};

// Starts the GPU stage, and keeps it as large as the native one from then on.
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
