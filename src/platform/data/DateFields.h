#pragma once

#include "runtime/Runtime.h"

// A moment as calendar and clock show it. What is more than a field can hold is carried on: the 32nd of
// January is the 1st of February.
struct DateFields {
    int year = 1970;
    // From 1.
    int month = 1;
    int day = 1;
    int hours = 0;
    int minutes = 0;
    int seconds = 0;
    int milliseconds = 0;

    // Of milliseconds since 1970, in the device's time zone.
    static DateFields local(double epochMilliseconds);
    static DateFields utc(double epochMilliseconds);
    // Of the present moment, in the device's time zone.
    static DateFields now();

    double fromLocal() const;
    double fromUtc() const;
    // From 0 for Sunday.
    int weekday() const;

    // yyyy, MM, dd, HH, mm, ss and SSS are replaced by the fields: "yyyy-MM-dd___HH_mm_ss".
    Text format(const Text& pattern) const;
};

// "Tue Aug 3 13:42:15 GMT+0300 2021", in the device's time zone.
Text defaultDateText(double epochMilliseconds);
