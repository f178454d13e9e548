#pragma once

#include "common/tasks/ClipEventTask.h"

class RaraClip;

// Plays a clip from a label, or from where it is. Without a clip, or one without the label, it completes at once.
class ClipPlayTask : public ClipEventTask {
    CLASS()
public:
    explicit ClipPlayTask(Ref<RaraClip> clip, Text label = nullptr, bool stopOnCancel = true, Text eventType = nullptr)
        : ClipEventTask(clip, label, stopOnCancel, eventType)
    {
    }

protected:
    void executeImpl(Ref<ExecutionContext> context) override;
};

// Plays a clip from the label to the one with "_End" behind it, unless it is between them already.
class ClipPlayOnceTask : public ClipEventTask {
    CLASS()
public:
    ClipPlayOnceTask(Ref<RaraClip> clip, Text label, bool stopOnCancel = true, Text eventType = nullptr)
        : ClipEventTask(clip, label, stopOnCancel, eventType)
    {
    }

protected:
    void executeImpl(Ref<ExecutionContext> context) override;
};
