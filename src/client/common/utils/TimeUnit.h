/*
 * Looks up a unit's length in milliseconds by ordinal, so the table must keep the constants'
 * order.
 */
#pragma once

#include "runtime/Runtime.h"

// A unit of time.
class TimeUnit : public Enum {
    CLASS()
public:
    static Constant<TimeUnit> MILLISECOND, SECOND, MINUTE, HOUR, DAY;

    PROPERTY double toMilliseconds() const
    {
        constexpr double lengths[] = {1, 1'000, 60'000, 3'600'000, 86'400'000};
        return lengths[ordinal()];
    }
};
