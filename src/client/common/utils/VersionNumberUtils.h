#pragma once

#include "runtime/Runtime.h"

class VersionNumberUtils : public Object {
    CLASS()
public:
    // "11.0.30" as 11000030, so that versions can be compared.
    static int toNumeric(Text version);
};
