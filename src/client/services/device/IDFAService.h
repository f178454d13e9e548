#pragma once

#include "runtime/Runtime.h"

// The id by which advertisers know the device. Not built yet: asking the device for it.
class IDFAService : public Object {
    CLASS()
public:
    virtual void init() {}
    // Null until it is known.
    PROPERTY virtual Text advertisingId() { return nullptr; }
};
