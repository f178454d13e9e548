#pragma once

#include "runtime/Runtime.h"

// Knows the name of the running edition, which is set during start-up.
class CommonApplicationInformation : public Object {
    CLASS()
public:
    static inline Text applicationName;
    static inline Text applicationProgramName;
};
