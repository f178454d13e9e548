#pragma once

#include "common/tasks/AbstractTask.h"

class RaraClip;

// Shows a clip above the reels, at a point in their coordinates, plays its label "#Show", and removes it. Completes
// immediately if there is no such clip.
class ReelsEffectTask : public AbstractTask {
    CLASS()
public:
    ReelsEffectTask(Text linkage, Point place);
    // Sets a text of the clip. Must be called before the task starts.
    void setText(Text fieldName, Text text);
    void cancel() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void onShown();

    Ref<RaraClip> _clip;
};

// Darkens the reels behind a win, until the next spin.
class MechanicReelsWinDimmer : public Object {
    CLASS()
public:
    void init() { hide(); }
    void show();
    void hide();
};
