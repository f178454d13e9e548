#pragma once

#include "runtime/Runtime.h"

// A moment as a date and a time of day. Values that are too large are carried over: January 32 is February 1.
struct DateFields {
    int year = 1970;
    // The month, from 1 for January to 12 for December.
    int month = 1;
    int day = 1;
    int hours = 0;
    int minutes = 0;
    int seconds = 0;
    int milliseconds = 0;

    // These functions convert milliseconds since 1970 to the device's time zone, or to UTC.
    static DateFields local(double epochMilliseconds);
    static DateFields utc(double epochMilliseconds);
    // The current time in the device's time zone.
    static DateFields now();

    // These functions convert this date to milliseconds since 1970. The first function takes it as a date in the
    // device's time zone, the second one as a date in UTC.
    double fromLocal() const;
    double fromUtc() const;
    // Returns the day of the week, from 0 for Sunday to 6 for Saturday.
    int weekday() const;

    // Replaces yyyy, MM, dd, HH, mm, ss and SSS in a pattern such as "yyyy-MM-dd___HH_mm_ss".
    Text format(const Text& pattern) const;
};

// Returns a text such as "Tue Aug 3 13:42:15 GMT+0300 2021", in the device's time zone.
Text defaultDateText(double epochMilliseconds);
