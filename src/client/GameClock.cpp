#include "GameClock.h"

#include "platform/clock/Clock.h"

GameClock::GameClock(double serverNow) : clientServerDelta(serverNow - Clock::the().now()) {}

double GameClock::availableNow() { return instance ? instance->nowTime() : Clock::the().now(); }
double GameClock::nowTime() const { return Clock::the().now() + clientServerDelta; }

void GameClock::initAlternateNow(double alternateNowValue)
{
    if (alternateNowValue < 0)
        return;
    alternateNowDelta = alternateNowValue - Clock::the().now();
    alternateNowInUse = true;
}

double GameClock::alternateNowTime() const
{
    return alternateNowInUse ? Clock::the().now() + alternateNowDelta : nowTime();
}
