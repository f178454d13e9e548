#pragma once

#include "runtime/Runtime.h"

// Computes the age of the build.
class BuildTimeUtils : public Object {
    CLASS()
public:
    // Returns how many hours ago the program was built. The text must be written as "year/day/month
    // hours:minutes:seconds", in the device's time zone. Returns -1 for any other text.
    static double findHoursPassedSinceBuild(Text buildTimeStr);
};
