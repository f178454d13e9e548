#pragma once

#include "runtime/Runtime.h"

// Milliseconds since 1970 as dates and times of day in the device's time zone.
class DateFormatUtils : public Object {
    CLASS()
public:
    // "2026/03/07 09:05:02"
    static Text formatDateAndTime(double time);
    // "09:05:02"; of the present moment without a time.
    static Text formatTime(double time = -1);
    // "09:05:02.045"
    static Text formatTimeMillis(double time = -1);
    // "2026/3/7"
    static Text formatDate(double time);
    // "07 MAR"
    static Text formatDateShortMonthAndYear(double time);
    // From 1; "--" for none.
    static Text toShortMonth(int month);
};
