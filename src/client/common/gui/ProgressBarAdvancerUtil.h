#pragma once

#include "runtime/Runtime.h"

class RaraClip;

// Moves a progress bar, which is a clip of 100 frames, to a frame: at once, or by playing it up to there. On the way
// the bar may burn: one function starts the fire, another ends it after a time that covers the way. A new advance of a
// bar ends the one before it.
class ProgressBarAdvancerUtil : public Object {
    CLASS()
public:
    // The part that the value is of the target.
    static void gotoPercentage(Ref<RaraClip> progressBar, double value, double target, bool animate = true,
        Ref<Signal<>> completeSignal = nullptr);
    static void gotoProgress(
        Ref<RaraClip> progressBar, int targetFrame, bool animate = true, Ref<Signal<>> completeSignal = nullptr);
    static void gotoProgressWithBurning(Ref<RaraClip> progressBar, int targetFrame, Function<void()> startLoop,
        Function<void()> stopLoop, Ref<Signal<>> completeSignal = nullptr);
    // Plays the bar from the label, then goes to that frame. The extra function is called between the two.
    static void slideDown(Ref<RaraClip> progressBar, Text slideDownLabel, int percentCompleted,
        Function<void()> startLoop, Function<void()> stopLoop, Function<void()> extraFunction = nullptr);

    ProgressBarAdvancerUtil(Ref<RaraClip> progressBar, int targetFrame, Ref<Signal<>> completeSignal,
        Function<void()> startLoop = nullptr, Function<void()> stopLoop = nullptr);
    void go();

    Ref<RaraClip> progressBar;
    int targetFrame;
    Ref<Signal<>> completeSignal;
    Function<void()> startLoop, stopLoop;
    bool isBurning = false;

private:
    // Whoever moves the bar lets go of it.
    static Ref<ProgressBarAdvancerUtil> release(const Ref<RaraClip>& progressBar);

    void startBurning();
    void stopBurning();
    void jump();
    void onEnterFrame();
    bool isThere() const;
    void complete();
};
