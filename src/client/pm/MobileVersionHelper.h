#pragma once

#include "runtime/Runtime.h"

// Converts versions of the application to numbers, so that they can be compared.
class MobileVersionHelper : public Object {
    CLASS()
public:
    static constexpr int V_3_6 = 3006000;

    // Returns 3006012 for "3.6.12", or 3006000 without its revision. A part that is missing or not a number counts as
    // 0.
    static double versionToNumberVersion(Text version, bool withRevision = true);
    static bool isVersionGreater(Text firstVersion, Text secondVersion);
};
