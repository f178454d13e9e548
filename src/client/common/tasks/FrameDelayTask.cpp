#include "common/tasks/FrameDelayTask.h"

#include "common/ApplicationExecution.h"
#include "platform/loop/Loop.h"

int FrameDelayTask::countFrames() const
{
    double frameRate = Loop::the().frameRate();
    if (frameRate <= 2)
        return 1;
    return _delayMS == 0 ? 0 : toInt32(std::max(1., _delayMS / 1000. * frameRate));
}

void FrameDelayTask::executeImpl(Ref<ExecutionContext>)
{
    _frames = _framesLeft = countFrames();
    if (_frames == 0) {
        dispatchComplete();
        return;
    }
    _stopped = false;
    Loop::the().add(Loop::Frame, {this, &FrameDelayTask::onEnterFrame});
}

void FrameDelayTask::onEnterFrame()
{
    // A task that was started before a restart of the application never completes, just like its timers.
    bool isOutdated = ApplicationExecution::isTaskOutdated(this);
    // The task may still be called in the frame in which it was cancelled.
    if (_stopped || (--_framesLeft > 0 && !isOutdated))
        return;
    cancel();
    if (!isOutdated)
        getCompleteSignal()->dispatch();
}

void FrameDelayTask::cancel()
{
    _stopped = true;
    Loop::the().remove(Loop::Frame, {this, &FrameDelayTask::onEnterFrame});
}
