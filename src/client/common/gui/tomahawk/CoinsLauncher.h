#pragma once

#include "common/gui/tomahawk/CoinsLauncherConfiguration.h"
#include "common/gui/tomahawk/CoinsLauncherEmitterTask.h"
#include "common/gui/tomahawk/CoinsLauncherSendTask.h"
#include "common/tasks/AbstractTask.h"
#include "starpak/ui/RaraClip.h"

class TaskSequence;

// Lets coins burst out of a source and, after a short pause, fly to a target.
class CoinsLauncher : public AbstractTask {
    CLASS()
public:
    CoinsLauncher(Ref<DisplayObject> source, Ref<DisplayObject> target, Ref<CoinsLauncherConfiguration> configuration);

    PROPERTY Ref<Signal<Ref<RaraClip>, int, int>> coinArrivedToTarget() const
    {
        return _coinsLauncherSendTask->coinArrivedToTarget();
    }
    // Removes all coins from the screen.
    void cancel() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void onArrived();

    Ref<CoinsLauncherConfiguration> _configuration;
    const Ref<List<Ref<RaraClip>>> _coins = make<List<Ref<RaraClip>>>();
    const Ref<CoinsLauncherEmitterTask> _coinsLauncherEmitterTask;
    const Ref<CoinsLauncherSendTask> _coinsLauncherSendTask;
    Ref<TaskSequence> _flight;
};
