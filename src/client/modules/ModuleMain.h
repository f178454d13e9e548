#pragma once

#include "runtime/Runtime.h"

// The entry of the modules that are built in: it starts what they do for the rest of the program. So far these are the
// sessions in which failed calls are tried again, and the texts that slide.
class ModuleMain : public Object {
    CLASS()
public:
    void runMain();
};
