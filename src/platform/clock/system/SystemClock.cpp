#include "platform/clock/system/SystemClock.h"

#include <ctime>
#include <sys/random.h>

using Milliseconds = std::chrono::duration<double, std::milli>;

// The standard library's steady clock stops while the device sleeps.
double SystemClock::sinceBoot()
{
    timespec time{};
    clock_gettime(CLOCK_BOOTTIME, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

double SystemClock::uptime() { return sinceBoot() - _began; }

double SystemClock::now()
{
    return std::floor(Milliseconds(std::chrono::system_clock::now().time_since_epoch()).count());
}

// Asks the system, because ids are made of these numbers, and nobody may be able to guess them from earlier ones.
double SystemClock::random()
{
    uint64_t bits = 0;
    while (getrandom(&bits, sizeof bits, 0) != sizeof bits)
        if (errno != EINTR)
            throw Error(Text("the system can't provide random numbers: ") + std::generic_category().message(errno));
    return double(bits >> 11) * 0x1p-53;
}

int SystemClock::minutesAheadOfUtc(double epochMilliseconds)
{
    if (!std::isfinite(epochMilliseconds))
        return 0;
    auto seconds = time_t(std::clamp(epochMilliseconds / 1000, -1e11, 1e11));
    tm local{};
    localtime_r(&seconds, &local);
    return int(local.tm_gmtoff / 60);
}
