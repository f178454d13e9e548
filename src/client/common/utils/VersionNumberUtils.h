#pragma once

#include "runtime/Runtime.h"

// Converts versions of the program to numbers, so that they can be compared.
class VersionNumberUtils : public Object {
    CLASS()
public:
    // Returns the version as a number, such as 11000030 for "11.0.30".
    static int toNumeric(Text version);
};
