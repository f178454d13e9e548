#pragma once

#include "common/tasks/AbstractTask.h"

class RaraClip;

// Shows or hides a clip by its own animation: plays the label "#Show" or "#Hide", or stops at "#Shown" or "#Hidden" if
// `animate` is false. With the prefix "Panel", the labels are "#PanelShow" and so on; this lets one clip have several
// parts that are shown separately. Cancelling the task has no effect.
class ClipVisibilityTask : public AbstractTask {
    CLASS()
public:
    ClipVisibilityTask(
        Ref<RaraClip> clip, bool visible, bool animate, Text prefix = "", bool enforceVisibilityOnComplete = true);

    // What the task shows or hides, and how. These values may still be changed before the task is executed.
    Ref<RaraClip> clip;
    bool visible;
    bool animate;
    Text prefix;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void finish();

    bool enforceVisibilityOnComplete;
};
