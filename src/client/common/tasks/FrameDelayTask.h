#pragma once

#include "common/tasks/AbstractTask.h"

// Waits for as many rendered frames as fit into a time, so that it keeps in step with the animation.
class FrameDelayTask : public AbstractTask {
    CLASS()
public:
    explicit FrameDelayTask(int delayMS) : _delayMS(delayMS) {}

    void cancel() override;
    Text description() override { return toString() + ": frames=" + _frames; }

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    int countFrames() const;
    void onEnterFrame();

    int _delayMS;
    int _frames = 0;
    int _framesLeft = 0;
    bool _stopped = false;
};
