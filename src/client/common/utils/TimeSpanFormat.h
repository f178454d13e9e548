#pragma once

#include "runtime/Runtime.h"

// How a time below one day is written: 01:02:03, 62:03, 3723 or 3723S.
class TimeSpanFormat : public Enum {
    CLASS()
public:
    static Constant<TimeSpanFormat> HoursMinutesSeconds, MinutesSeconds, OnlySeconds, OnlySecondsWithS;

    // The name in the art: "HMS", "MS", "Secs" or "SecsS". For any other text, fromPropertyName() returns the first
    // format.
    PROPERTY Text propertyName() const;
    static Ref<TimeSpanFormat> fromPropertyName(Text propertyName);
};
