#pragma once

#include "runtime/Runtime.h"

// Nothing but a name that the main context knows.
class RaraClipSharedSignalRegistry : public Object {
    CLASS()
public:
    ON_INIT void init() {}
};
