#pragma once

#include "runtime/Runtime.h"

// The name of the running edition, set during start-up.
class CommonApplicationInformation : public Object {
    CLASS()
public:
    static inline Text applicationName;
    static inline Text applicationProgramName;
};
