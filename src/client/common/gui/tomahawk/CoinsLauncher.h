#pragma once

#include "common/gui/tomahawk/CoinsLauncherConfiguration.h"
#include "common/tasks/AbstractTask.h"
#include "starpak/ui/RaraClip.h"

class TaskSequence;

// What burst and flight have in common: a place on the screen, and the coins.
class CoinsTask : public AbstractTask {
    CLASS()
public:
    // The coins stay where they are.
    void destroy() override;

protected:
    CoinsTask(Ref<DisplayObject> place, Ref<CoinsLauncherConfiguration> configuration, Ref<List<Ref<RaraClip>>> coins);

    // Its middle on the virtual stage.
    Point middle() const;

    Ref<DisplayObject> _place;
    Ref<CoinsLauncherConfiguration> _configuration;
    // One place for each; null before the coin is there. Null after destroy().
    Ref<List<Ref<RaraClip>>> _coins;
};

// Lets the coins burst out of the source.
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

// A burst, a pause and a flight of coins.
class CoinsLauncher : public AbstractTask {
    CLASS()
public:
    CoinsLauncher(Ref<DisplayObject> source, Ref<DisplayObject> target, Ref<CoinsLauncherConfiguration> configuration);

    PROPERTY Ref<Signal<Ref<RaraClip>, int, int>> coinArrivedToTarget() const
    {
        return _coinsLauncherSendTask->coinArrivedToTarget();
    }
    // Takes all coins off the screen.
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
