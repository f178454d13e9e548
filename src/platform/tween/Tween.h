#pragma once

#include "runtime/Runtime.h"

// How a movement speeds up and slows down: from 0 to 1 over the time from 0 to 1. The parameters are the
// overshoot of "back", or amplitude and period of "elastic"; NaN takes the usual ones.
struct Easing {
    double (*curve)(double time, double first, double second) = quadraticOut;
    double first = NaN;
    double second = NaN;

    using Curve = double(double, double, double);
    static Curve linear, quadraticIn, quadraticOut, quadraticInOut, quarticIn, quarticOut, quarticInOut, sineIn, sineOut,
        sineInOut, backIn, backOut, backInOut, elasticIn, elasticOut, elasticInOut, bounceIn, bounceOut, bounceInOut;
    // By a name as lists of the server give it, "Back.easeOut"; null for an unknown one.
    static Curve* named(const Text& name);
};

// What a single tween and a timeline have in common.
class Playing : public Object {
    CLASS()
public:
    virtual void play() = 0;
    virtual void pause() = 0;
    // Ends it where it is; nobody is told.
    virtual void kill() = 0;
    // Jumps to the end in one step and tells so.
    virtual void complete() = 0;
    // From 0 to 1 over all repeats; 1 once it is over.
    virtual double totalProgress() const = 0;
    virtual bool isRunning() const = 0;

    Ref<Signal<>> started = make<Signal<>>();
    Ref<Signal<>> updated = make<Signal<>>();
    Ref<Signal<>> completed = make<Signal<>>();
};

// Moves properties of an object to new values. It runs as soon as it is made, from the next frame on; the
// values that it starts from are read when it really starts, after `started`.
//
//     Tween::to(popup, 0.3, {{"alpha", 1}, {"y", 20}}, {Easing::backOut})->completed->add({this, &Popup::shown});
class Tween final : public Playing {
    CLASS()
public:
    struct Goal {
        Text property;
        double value;
    };
    // Frames count instead of seconds when `inFrames` is set.
    UNLISTED static Ref<Tween> to(Ref<Object> target, double seconds, std::vector<Goal> goals, Easing easing = {},
        bool inFrames = false);

    // These return the tween itself.
    Ref<Tween> delay(double seconds);
    // Runs so many times more, there and back again if asked, with a pause before each.
    Ref<Tween> repeat(int times, bool backAndForth = false, double pause = 0);
    // Invisible at alpha 0, visible above it.
    Ref<Tween> autoVisible();
    Ref<Tween> paused();
    // Keeps the fraction that is done.
    Ref<Tween> setTotalDuration(double seconds);

    PROPERTY Ref<Object> target() const { return _target; }

    void play() override;
    void pause() override;
    void kill() override;
    void complete() override;
    double totalProgress() const override;
    bool isRunning() const override;

    // Ends all tweens of one target, at their goals or where they are.
    static void killTweensOf(Ref<Object> target, bool complete = false);
    // Before a restart: each jumps to its end, and an error of one does not stop the others.
    static void completeAll();
    static void killAll();
    // One frame of so many seconds; the loop calls it.
    static void advance(double seconds);

private:
    Ref<Object> _target;
};
