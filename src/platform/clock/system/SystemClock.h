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
    static double sinceBoot();

    double _began = sinceBoot();
    std::mt19937_64 _chance{std::random_device()()};
};
