/*
 * Connects a clip's event to the completion of a task: subclasses call listen() before they play
 * the clip, and finish() ends the task.
 */
#include "common/tasks/ClipEventTask.h"

#include "common/tasks/ClipPlayTask.h"
#include "starpak/ui/RaraClip.h"

ClipEventTask::ClipEventTask(Ref<RaraClip> clip, Text label, bool stopOnCancel, Text eventType)
    : _clip(std::move(clip)), _label(std::move(label)), _stopOnCancel(stopOnCancel),
      _eventType(eventType.isNull() ? "complete" : std::move(eventType))
{
}

void ClipEventTask::listen() { _clip->addEventListener(_eventType, {this, &ClipEventTask::finish}); }

void ClipEventTask::stopListening()
{
    // finish() is also called when there is no clip.
    if (_clip)
        _clip->removeEventListener(_eventType, {this, &ClipEventTask::finish});
}

void ClipEventTask::finish()
{
    // Otherwise a repeated event would complete the task again.
    stopListening();
    if (_additionalFunction)
        _additionalFunction();
    dispatchComplete();
}

void ClipEventTask::cancel()
{
    if (_stopOnCancel && _clip)
        _clip->stop();
    stopListening();
}
