#pragma once

#include "runtime/Runtime.h"

class BuildTimeUtils : public Object {
    CLASS()
public:
    // Of "year/day/month hours:minutes:seconds" in the device's time; -1 for any other text.
    static double findHoursPassedSinceBuild(Text buildTimeStr);
};
