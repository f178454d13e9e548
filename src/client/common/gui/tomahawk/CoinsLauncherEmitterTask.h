#pragma once

#include "common/gui/tomahawk/CoinsLauncherConfiguration.h"
#include "common/gui/tomahawk/CoinsTask.h"
#include "starpak/ui/RaraClip.h"

// Lets coins burst out of a source. This is the first part of a CoinsLauncher.
class CoinsLauncherEmitterTask : public CoinsTask {
    CLASS()
public:
    CoinsLauncherEmitterTask(
        Ref<DisplayObject> source, Ref<CoinsLauncherConfiguration> configuration, Ref<List<Ref<RaraClip>>> coins);
    void cancel() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void onEnterFrame();
    void emit(int index);

    Point _from;
    int _emitted = 0;
};
