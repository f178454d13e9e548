#pragma once

#include "common/gui/tomahawk/CoinsLauncherConfiguration.h"
#include "common/gui/tomahawk/CoinsTask.h"
#include "starpak/ui/RaraClip.h"

// Lets them fly on to the target, where each disappears.
class CoinsLauncherSendTask : public CoinsTask {
    CLASS()
public:
    CoinsLauncherSendTask(
        Ref<DisplayObject> target, Ref<CoinsLauncherConfiguration> configuration, Ref<List<Ref<RaraClip>>> coins);

    // With the coin, its number from 0, and how many there are.
    PROPERTY Ref<Signal<Ref<RaraClip>, int, int>> coinArrivedToTarget() const { return _coinArrivedToTarget; }

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void send(int index, Point to);
    void onArrived(int index);

    const Ref<Signal<Ref<RaraClip>, int, int>> _coinArrivedToTarget = make<Signal<Ref<RaraClip>, int, int>>();
};
