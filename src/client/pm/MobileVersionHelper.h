#pragma once

#include "runtime/Runtime.h"

// Versions of the program as numbers, to compare them.
class MobileVersionHelper : public Object {
    CLASS()
public:
    static constexpr int V_3_6 = 3006000;

    // "3.6.12" is 3006012, without its revision 3006000. A part that is missing, or no number, counts as 0.
    static double versionToNumberVersion(Text version, bool withRevision = true);
    static bool isVersionGreater(Text firstVersion, Text secondVersion);
};
