#pragma once

#include "common/tasks/ClipEventTask.h"

class RaraClip;

// Plays a clip from a label, or from its current frame if there is no label. Completes at once if there is no clip or
// if the clip lacks the label.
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

// Plays a clip from a label. Completes at once if the clip is already between this label and the one with "_End"
// appended.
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
