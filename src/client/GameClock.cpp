#include "GameClock.h"

#include "platform/clock/Clock.h"

GameClock::GameClock(double serverNow)
    : clientServerDelta(serverNow - Clock::the().now()), _processStart(Clock::the().now() - Clock::the().uptime())
{
}

double GameClock::deviceTime() const { return std::round(_processStart + Clock::the().uptime()); }

double GameClock::availableNow() { return instance ? instance->nowTime() : Clock::the().now(); }
double GameClock::nowTime() const { return deviceTime() + clientServerDelta; }

void GameClock::initAlternateNow(double alternateNowValue)
{
    if (alternateNowValue < 0)
        return;
    alternateNowDelta = alternateNowValue - deviceTime();
    alternateNowInUse = true;
}

double GameClock::alternateNowTime() const { return alternateNowInUse ? deviceTime() + alternateNowDelta : nowTime(); }
