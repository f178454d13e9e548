#pragma once

#include "platform/clock/Clock.h"

#include <chrono>
#include <random>

class SystemClock final : public Clock {
    CLASS()
public:
    double uptime() override;
    double now() override;
    double random() override;
    int minutesAheadOfUtc(double epochMilliseconds) override;

private:
    std::chrono::steady_clock::time_point _began = std::chrono::steady_clock::now();
    std::mt19937_64 _chance{std::random_device()()};
};
