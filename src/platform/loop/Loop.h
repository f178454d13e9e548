#pragma once

#include "platform/Service.h"

#include <condition_variable>
#include <functional>
#include <mutex>

// The program's main loop. Each step is a frame, and always has the same order: responses and input, timers,
// "enterFrame", tweens, drawing, "exitFrame". Every callback is a turn of its own: if it fails, its error is reported
// and the others are still called.
class Loop : public Service<Loop>, private CallbackHolder {
    CLASS()
public:
    enum Phase { Events, Frame, Tweens, Drawing, FrameEnd, PhaseCount };

    // Calls the function in this phase of every frame, after those that were added earlier. The phase Events also runs
    // between two frames, when a timer is due or wake() was called.
    UNLISTED void add(Phase phase, Function<void()> callback);
    UNLISTED void remove(Phase phase, Function<void()> callback);
    // Calls the function once, when the loop next handles events, but never inside this call.
    void later(Function<void()> callback);
    // Calls the function once, when the loop next handles events, but never inside this call. Unlike later(), it can be
    // called on another thread, and wakes the loop. The callback must not hold an object of the program.
    UNLISTED void laterFromThread(std::function<void()> callback);

    PROPERTY double frameRate() const { return _frameRate; }
    // Sets the number of frames per second, limited to values between 0.01 and 1000.
    PROPERTY void setFrameRate(double rate);
    PROPERTY int frameNumber() const { return _frameNumber; }
    // The value of Clock::milliseconds() when the current frame began.
    PROPERTY int frameStart() const { return toInt32(_frameStart); }
    // The time since the phase Tweens last ran, in which all tweens are moved.
    double secondsSinceTweens() const;

    // Runs one frame, even if it isn't due yet.
    void step();
    // Runs what is due now: a whole frame, or only events and timers.
    void runDue();
    double millisecondsToNext() const;
    // Runs all frames, events and timers when they are due, and sleeps in between, until quit() is called.
    void run();
    void quit(int exitCode = 0);
    PROPERTY int exitCode() const { return _exitCode; }

    // Wakes the loop if it is sleeping, because there is new input. Can be called on any thread.
    UNLISTED void wake();

    // How early a frame may begin. Without this, a frame could be late because of rounding.
    static constexpr double kToleranceMs = 1e-6;

private:
    UNLISTED void dropCallbacksOf(const EndingOwners& owners) override;
    void runEvents();
    void runPhase(Phase phase);
    void sleep(double milliseconds);
    double interval() const { return 1000 / _frameRate; }

    std::array<std::vector<Function<void()>>, PhaseCount> _callbacks;
    std::vector<Function<void()>> _later;
    UNSEEN std::mutex _threads;
    UNSEEN std::condition_variable _woken;
    bool _wake = false;
    UNSEEN std::vector<std::function<void()>> _fromThreads;

    double _frameRate = 60;
    int _frameNumber = 0;
    double _frameStart = 0;
    // The time at which the last frame was due. The next one is due one frame length later.
    double _frameDue = 0;
    double _tweened = 0;
    bool _quit = false;
    int _exitCode = 0;
};
