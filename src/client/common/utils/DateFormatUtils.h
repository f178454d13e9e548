#pragma once

#include "runtime/Runtime.h"

// Formats times as dates and times of day in the device's time zone. Times are milliseconds since 1970.
class DateFormatUtils : public Object {
    CLASS()
public:
    // Returns a text such as "2026/03/07 09:05:02".
    static Text formatDateAndTime(double time);
    // Returns a text such as "09:05:02". -1 stands for the current time.
    static Text formatTime(double time = -1);
    // Returns a text such as "09:05:02.045". -1 stands for the current time.
    static Text formatTimeMillis(double time = -1);
    // Returns a text such as "2026/3/7".
    static Text formatDate(double time);
    // Returns a text such as "07 MAR".
    static Text formatDateShortMonthAndYear(double time);
    // Returns the short name of a month: "JAN" for 1, "FEB" for 2 and so on. Returns "--" for an invalid number.
    static Text toShortMonth(int month);
};
