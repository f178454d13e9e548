#include "platform/clock/system/SystemClock.h"

#include <ctime>

using Milliseconds = std::chrono::duration<double, std::milli>;

double SystemClock::uptime() { return Milliseconds(std::chrono::steady_clock::now() - _began).count(); }

double SystemClock::now()
{
    return std::floor(Milliseconds(std::chrono::system_clock::now().time_since_epoch()).count());
}

double SystemClock::random() { return double(_chance() >> 11) * 0x1p-53; }

int SystemClock::minutesAheadOfUtc(double epochMilliseconds)
{
    if (!std::isfinite(epochMilliseconds))
        return 0;
    auto seconds = time_t(std::clamp(epochMilliseconds / 1000, -1e11, 1e11));
    tm local{};
    localtime_r(&seconds, &local);
    return int(local.tm_gmtoff / 60);
}
