#pragma once

#include "runtime/Runtime.h"

// The trace of all that scripts do.
class ScriptVerbose : public Object {
    CLASS()
public:
    static inline bool verbose = false;
};
