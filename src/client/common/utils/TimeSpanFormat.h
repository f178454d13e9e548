#pragma once

#include "runtime/Runtime.h"

// How a time below one day is written: 01:02:03, 62:03, 3723 or 3723S.
class TimeSpanFormat : public Enum {
    CLASS()
public:
    static Constant<TimeSpanFormat> HoursMinutesSeconds, MinutesSeconds, OnlySeconds, OnlySecondsWithS;

    // "HMS", "MS", "Secs" or "SecsS", as art names it. Another text stands for the first.
    PROPERTY Text propertyName() const;
    static Ref<TimeSpanFormat> fromPropertyName(Text propertyName);
};
