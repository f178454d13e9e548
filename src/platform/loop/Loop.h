#pragma once

#include "platform/Service.h"

#include <functional>
#include <mutex>

// The loop under everything. One step is one frame: answers and input, timers, enter-frame, tweens, drawing,
// exit-frame, always in that order. Each callback is a turn: its error is reported and the others go on.
class Loop : public Service<Loop> {
    CLASS()
public:
    enum Phase { Events, Frame, Tweens, Drawing, FrameEnd, PhaseCount };

    // Called in that phase of every step, in the order in which they were added.
    UNLISTED void add(Phase phase, Function<void()> callback);
    UNLISTED void remove(Phase phase, Function<void()> callback);
    // Called once, in the events of a later step.
    void later(Function<void()> callback);
    // The same from another thread. The callback must hold no object of the program's.
    UNLISTED void laterFromThread(std::function<void()> callback);

    PROPERTY double frameRate() const { return _frameRate; }
    PROPERTY void setFrameRate(double rate);
    PROPERTY int frameNumber() const { return _frameNumber; }
    // Clock::milliseconds() when the present step began.
    PROPERTY int frameStart() const { return _frameStart; }

    void step();
    // Steps at the frame rate until somebody calls quit().
    void run();
    void quit(int exitCode = 0);
    PROPERTY int exitCode() const { return _exitCode; }

private:
    void runPhase(Phase phase);

    std::array<std::vector<Function<void()>>, PhaseCount> _callbacks;
    std::vector<Function<void()>> _later;
    std::mutex _threads;
    std::vector<std::function<void()>> _fromThreads;
    double _frameRate = 60;
    int _frameNumber = 0;
    int _frameStart = 0;
    bool _quit = false;
    int _exitCode = 0;
};
