/*
 * Ties a paused tween to the life of a task: running the task starts the tween, and each update
 * compares its progress with the set threshold until the task completes. Cancelling kills the
 * tween.
 */
#include "common/tasks/TweenTask.h"

#include "platform/display/DisplayObject.h"
#include "platform/tween/Tween.h"

TweenTask::TweenTask(Ref<Playing> tween, double completeAtProgress)
    : _tween(std::move(tween)), _completeAtProgress(std::clamp(completeAtProgress, 0., 1.))
{
    if (_tween)
        _tween->pause();
}

Ref<TweenTask> TweenTask::onCancel(AnyFunction callback)
{
    _cancelCallback = std::move(callback);
    return this;
}

Ref<TweenTask> TweenTask::onCancelRemove(Ref<DisplayObject> displayObject)
{
    return onCancel(displayObject ? AnyFunction(displayObject, &DisplayObject::removeFromParent) : nullptr);
}

void TweenTask::executeImpl(Ref<ExecutionContext>)
{
    if (!_tween)
        return;
    _tween->updated->add(this, &TweenTask::onUpdate);
    _tween->play();
}

void TweenTask::onUpdate()
{
    if (_tween->totalProgress() < _completeAtProgress)
        return;
    // Must come before completing: with a threshold below 1 the tween plays on, and further
    // updates would complete the task again.
    _tween->updated->remove(this, &TweenTask::onUpdate);
    dispatchComplete();
}

void TweenTask::cancel()
{
    if (_tween)
        _tween->kill();
    // Emptied before the call, so a second cancel() doesn't run it again.
    if (auto callback = std::exchange(_cancelCallback, nullptr))
        callback();
}

Text TweenTask::description() { return toString() + (_tween ? ": running " + _tween->toString() : Text(": no tween")); }
