#pragma once

#include "common/tasks/AbstractTask.h"

class RaraClip;

// Plays the "#Show" of a clip above the reels, at a place in their coordinates, and takes it away again. Without that
// art it is over at once.
class ReelsEffectTask : public AbstractTask {
    CLASS()
public:
    ReelsEffectTask(Text linkage, Point place);
    // Before it runs.
    void setText(Text fieldName, Text text);
    void cancel() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void onShown();

    Ref<RaraClip> _clip;
};

// Darkens the reels behind a win. The next spin lights them again.
class MechanicReelsWinDimmer : public Object {
    CLASS()
public:
    void init() { hide(); }
    void show();
    void hide();
};
