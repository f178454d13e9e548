#pragma once

#include "runtime/Runtime.h"

// Makes versions comparable.
class VersionNumberUtils : public Object {
    CLASS()
public:
    // Returns 11000030 for "11.0.30".
    static int toNumeric(Text version);
};
