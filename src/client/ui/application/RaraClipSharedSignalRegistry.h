#pragma once

#include "runtime/Runtime.h"

// Does nothing. It only exists because the list of classes for the main context contains its name.
class RaraClipSharedSignalRegistry : public Object {
    CLASS()
public:
    ON_INIT void init() {}
};
