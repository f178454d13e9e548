#pragma once

#include "common/tasks/AbstractTask.h"

class DisplayObject;
class MatchBoosterSpinResultFeature;
class RaraClip;
class ReelSymbol;
class SpinResult;
class TaskSequence;
class TimeoutInfo;

// Presents the booster that a spin of a contest has won: its symbol plays, a wheel stops on the prize, and the prize
// flies to the player's panel. If the animation of a step never ends, the task continues after a timeout.
class MatchBoosterFeatureTask : public AbstractTask {
    CLASS()
public:
    explicit MatchBoosterFeatureTask(Ref<SpinResult> spinResult) : _spinResult(spinResult) {}

    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;
    void cancel() override { dispose(); }

protected:
    void executeImpl(Ref<ExecutionContext> context) override;
    // Creates the clip of the booster symbol. Returns null if the machine has no art for it.
    virtual Ref<RaraClip> createBoosterClip();
    // Lets a machine move the booster wheel away from the centre of the reels. Does nothing by default.
    virtual void applyMcOffset() {}

    Ref<RaraClip> _mc;

private:
    void appendSound(Text role);
    void appendSymbolAndEntrance();
    void appendWheel();
    void restoreSymbol();
    void finish();
    void dispose();

    const Ref<SpinResult> _spinResult;
    Ref<MatchBoosterSpinResultFeature> _feature;
    Ref<ReelSymbol> _reelSymbol;
    Ref<RaraClip> _boosterClip;
    Ref<TaskSequence> _tasks;
    Ref<TimeoutInfo> _patience;
    std::vector<Text> _playedSounds;
};

// Completes when an event is dispatched. It starts to listen before it calls the function that causes the event.
class WaitUntilEventTask : public AbstractTask {
    CLASS()
public:
    WaitUntilEventTask(Ref<DisplayObject> eventDispatcher, Text eventType, Function<void()> wakeUpFunction)
        : _eventDispatcher(eventDispatcher), _eventType(eventType), _wakeUpFunction(wakeUpFunction)
    {
    }

    void cancel() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void onEvent();

    const Ref<DisplayObject> _eventDispatcher;
    const Text _eventType;
    const Function<void()> _wakeUpFunction;
};
