#pragma once

#include "common/tasks/AbstractTask.h"

class DisplayObject;
class MatchBoosterSpinResultFeature;
class RaraClip;
class ReelSymbol;
class SpinResult;
class TaskSequence;
class TimeoutInfo;

// Presents the booster that a spin of a contest has won: its symbol plays, a wheel stops on the prize, and that flies
// to the player's panel. Art that never ends a step holds up the spin only for a while.
class MatchBoosterFeatureTask : public AbstractTask {
    CLASS()
public:
    explicit MatchBoosterFeatureTask(Ref<SpinResult> spinResult) : _spinResult(spinResult) {}

    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;
    void cancel() override { dispose(); }

protected:
    void executeImpl(Ref<ExecutionContext> context) override;
    // Null on a machine without art for the symbol.
    virtual Ref<RaraClip> createBoosterClip();
    // For machines that want the wheel elsewhere than on the middle of the reels.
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

// Listens for an event before it calls what is to cause it.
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
