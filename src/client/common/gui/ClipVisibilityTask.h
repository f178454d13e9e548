#pragma once

#include "common/tasks/AbstractTask.h"

class RaraClip;

// Shows or hides a clip the way that its art does it: plays "#Show" or "#Hide", or stops at "#Shown" or "#Hidden".
// With a prefix they are "#PanelShow" and so on, so that one clip can have several. Cancelling it changes nothing.
class ClipVisibilityTask : public AbstractTask {
    CLASS()
public:
    ClipVisibilityTask(
        Ref<RaraClip> clip, bool visible, bool animate, Text prefix = "", bool enforceVisibilityOnComplete = true);

    // Read when the task is executed.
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
