#pragma once

#include "runtime/Runtime.h"

class BuildTimeUtils : public Object {
    CLASS()
public:
    // -1 when the build does not tell its time. None does yet.
    static double findHoursPassedSinceBuild(Text /*buildTime*/) { return -1; }
};
