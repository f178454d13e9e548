#pragma once

#include "common/gui/tomahawk/CoinsLauncherConfiguration.h"
#include "common/gui/tomahawk/CoinsTask.h"
#include "starpak/ui/RaraClip.h"

// Lets coins fly to a target, where they disappear. This is the second part of a CoinsLauncher.
class CoinsLauncherSendTask : public CoinsTask {
    CLASS()
public:
    CoinsLauncherSendTask(
        Ref<DisplayObject> target, Ref<CoinsLauncherConfiguration> configuration, Ref<List<Ref<RaraClip>>> coins);

    // Dispatched when a coin arrives at the target. Carries the coin, its index and the number of coins.
    PROPERTY Ref<Signal<Ref<RaraClip>, int, int>> coinArrivedToTarget() const { return _coinArrivedToTarget; }

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void send(int index, Point to);
    void onArrived(int index);

    const Ref<Signal<Ref<RaraClip>, int, int>> _coinArrivedToTarget = make<Signal<Ref<RaraClip>, int, int>>();
};
