#pragma once

#include "platform/Service.h"

#include <condition_variable>
#include <functional>
#include <mutex>

// The loop under everything. One step is one frame: answers and input, timers, enter-frame, tweens, drawing,
// exit-frame, always in that order. Each callback is a turn: its error is reported and the others go on.
class Loop : public Service<Loop>, private CallbackHolder {
    CLASS()
public:
    enum Phase { Events, Frame, Tweens, Drawing, FrameEnd, PhaseCount };

    // Called in that phase of every step, in the order in which they were added. Events also come between two
    // frames, when a timer is due or somebody wakes the loop.
    UNLISTED void add(Phase phase, Function<void()> callback);
    UNLISTED void remove(Phase phase, Function<void()> callback);
    // Called once, in the events of a later step.
    void later(Function<void()> callback);
    // The same from another thread, and at once. The callback must hold no object of the program's.
    UNLISTED void laterFromThread(std::function<void()> callback);

    PROPERTY double frameRate() const { return _frameRate; }
    // Held between 0.01 and 1000.
    PROPERTY void setFrameRate(double rate);
    PROPERTY int frameNumber() const { return _frameNumber; }
    // Clock::milliseconds() when the present step began.
    PROPERTY int frameStart() const { return toInt32(_frameStart); }
    // Since the frame up to which the tweens have come.
    double secondsSinceTweens() const;

    // One frame, whether its time has come or not.
    void step();
    // What is due at this moment: a step, or only events and timers.
    void runDue();
    double millisecondsToNext() const;
    // Does what is due, and sleeps in between, until somebody calls quit().
    void run();
    void quit(int exitCode = 0);
    PROPERTY int exitCode() const { return _exitCode; }

    // Ends the sleep: input has come. From any thread.
    UNLISTED void wake();

    // Rounding makes no frame late.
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
    // When the last frame was due; the next one is due an interval later.
    double _frameDue = 0;
    double _tweened = 0;
    bool _quit = false;
    int _exitCode = 0;
};
