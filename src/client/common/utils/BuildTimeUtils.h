#pragma once

#include "runtime/Runtime.h"

class BuildTimeUtils : public Object {
    CLASS()
public:
    // -1 when the build does not tell its time. Not built yet: a build that tells it.
    static double findHoursPassedSinceBuild(Text /*buildTime*/) { return -1; }
};
