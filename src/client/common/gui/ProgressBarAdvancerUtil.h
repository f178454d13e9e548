#pragma once

#include "runtime/Runtime.h"

class RaraClip;

// Moves a progress bar, a clip of 100 frames, to a frame, either at once or by playing the clip. The bar can show a
// fire meanwhile: `startLoop` is called to start it, and `stopLoop` to stop it when the bar has had time to arrive. A
// new movement of a bar ends the previous one.
class ProgressBarAdvancerUtil : public Object {
    CLASS()
public:
    // Moves the bar to the percentage that `value` is of `target`.
    static void gotoPercentage(Ref<RaraClip> progressBar, double value, double target, bool animate = true,
        Ref<Signal<>> completeSignal = nullptr);
    static void gotoProgress(
        Ref<RaraClip> progressBar, int targetFrame, bool animate = true, Ref<Signal<>> completeSignal = nullptr);
    static void gotoProgressWithBurning(Ref<RaraClip> progressBar, int targetFrame, Function<void()> startLoop,
        Function<void()> stopLoop, Ref<Signal<>> completeSignal = nullptr);
    // Plays the bar from the label, then moves it to the frame `percentCompleted`. Calls `extraFunction` when the bar
    // begins to move to that frame.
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
    // Ends the current movement of the bar and returns the object that controlled it, or null.
    static Ref<ProgressBarAdvancerUtil> release(const Ref<RaraClip>& progressBar);

    void startBurning();
    void stopBurning();
    void jump();
    void onEnterFrame();
    bool isThere() const;
    void complete();
};
