#pragma once

#include "common/tasks/AbstractTask.h"

class DisplayObject;
class Playing;

// Plays a tween or a timeline, which is paused until the task starts. The task can complete before the tween has
// reached its end; the tween then plays on.
//
//     tasks->appendTask(make<TweenTask>(fade)->onCancelRemove(flash));
class TweenTask : public AbstractTask {
    CLASS()
public:
    explicit TweenTask(Ref<Playing> tween, double completeAtProgress = 1);

    // Sets a function to call when the task is cancelled, after the tween was stopped.
    Ref<TweenTask> onCancel(AnyFunction callback);
    Ref<TweenTask> onCancelRemove(Ref<DisplayObject> displayObject);

    void cancel() override;
    Text description() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void onUpdate();

    Ref<Playing> _tween;
    double _completeAtProgress;
    AnyFunction _cancelCallback;
};
