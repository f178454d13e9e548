#pragma once

#include "common/gui/tomahawk/CoinsLauncherConfiguration.h"
#include "common/tasks/AbstractTask.h"

class DisplayObject;
class RaraClip;
class TaskSequence;
class Tween;

// The coins of one flight, each in its place once it is there.
using CoinClips = Ref<List<Ref<RaraClip>>>;

// Lets the coins burst out of the source.
class CoinsLauncherEmitterTask : public AbstractTask {
    CLASS()
public:
    CoinsLauncherEmitterTask(Ref<DisplayObject> source, Ref<CoinsLauncherConfiguration> configuration, CoinClips coins);
    void destroy() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void onEnterFrame();
    void emit();

    Ref<DisplayObject> _source;
    Ref<CoinsLauncherConfiguration> _configuration;
    CoinClips _coins;
    int _emitted = 0;
};

// Lets them fly to the target, where each disappears.
class CoinsLauncherSendTask : public AbstractTask {
    CLASS()
public:
    CoinsLauncherSendTask(Ref<DisplayObject> target, Ref<CoinsLauncherConfiguration> configuration, CoinClips coins);

    // With the coin, its number from 0, and how many there are.
    PROPERTY Ref<Signal<Ref<RaraClip>, int, int>> coinArrivedToTarget() const { return _coinArrivedToTarget; }
    void destroy() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void send(int index, Point target);
    void onArrived(int index);

    Ref<DisplayObject> _target;
    Ref<CoinsLauncherConfiguration> _configuration;
    CoinClips _coins;
    std::vector<Ref<Tween>> _flights;
    Ref<Signal<Ref<RaraClip>, int, int>> _coinArrivedToTarget = make<Signal<Ref<RaraClip>, int, int>>();
};

// A burst, a pause and a flight of coins.
class CoinsLauncher : public AbstractTask {
    CLASS()
public:
    CoinsLauncher(Ref<DisplayObject> source, Ref<DisplayObject> target, Ref<CoinsLauncherConfiguration> configuration);

    PROPERTY Ref<Signal<Ref<RaraClip>, int, int>> coinArrivedToTarget() const;
    void cancel() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    Ref<CoinsLauncherConfiguration> _configuration;
    const CoinClips _coins = make<List<Ref<RaraClip>>>();
    const Ref<CoinsLauncherEmitterTask> _coinsLauncherEmitterTask;
    const Ref<CoinsLauncherSendTask> _coinsLauncherSendTask;
    Ref<TaskSequence> _flight;
};
