#include "common/tasks/ClipPlayTask.h"

#include "starpak/ui/RaraClip.h"

void ClipPlayTask::executeImpl(Ref<ExecutionContext>)
{
    if (!clip()) {
        finish();
        return;
    }
    // Listen before the clip plays, because its first frame may already dispatch the event.
    listen();
    if (label().isNull())
        clip()->play();
    else if (clip()->hasLabel(label()))
        clip()->gotoAndPlay(label());
    else
        finish();
}

void ClipPlayOnceTask::executeImpl(Ref<ExecutionContext>)
{
    listen();
    try {
        if (!clip()->gotoAndPlayOnce(label()))
            finish();
    } catch (...) {
        stopListening();
        throw;
    }
}
