/*
 * Lets tests control time: advance() jumps from one due moment to the next and runs the main loop
 * at each, without really waiting.
 */
#include "platform/clock/manual/ManualClock.h"

#include "platform/clock/Timers.h"
#include "platform/loop/Loop.h"
#include "platform/tween/Tween.h"

Ref<ManualClock> ManualClock::install()
{
    auto clock = make<ManualClock>();
    Clock::install(clock);
    Timers::install(make<Timers>());
    Loop::install(make<Loop>());
    Tween::killAll();
    return clock;
}

void ManualClock::advance(double milliseconds)
{
    double end = _uptime + milliseconds;
    // With an interval of 100, advance(250) runs the timer at 100 and 200 and ends at 250. Timers
    // that a callback starts also run if they become due within this span.
    for (;;) {
        double next = _uptime + Loop::the().millisecondsToNext();
        if (next > end + Loop::kToleranceMs)
            break;
        _uptime = std::max(next, _uptime);
        Loop::the().runDue();
    }
    _uptime = std::max(end, _uptime);
}

void ManualClock::advanceFrames(int count)
{
    for (int i = 0; i < count; ++i)
        advance(1000 / Loop::the().frameRate());
}

double ManualClock::random()
{
    if (randoms.empty())
        return double(_chance() >> 11) * 0x1p-53;
    double first = randoms.front();
    randoms.erase(randoms.begin());
    return first;
}
