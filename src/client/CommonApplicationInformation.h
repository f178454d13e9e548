#pragma once

#include "runtime/Runtime.h"

// The name of the edition that start-up chose.
class CommonApplicationInformation : public Object {
    CLASS()
public:
    static inline Text applicationName;
    static inline Text applicationProgramName;
};
