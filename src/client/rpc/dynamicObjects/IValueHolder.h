#pragma once

#include "runtime/Runtime.h"

// A wire object that only contains a plain value.
class IValueHolder : public Interface {
    INTERFACE()
    virtual Value getValue() = 0;
};

// Reads the plain values that are wrapped in wire objects.
class ValueHolderUtils : public Object {
    CLASS()
public:
    // Returns the value inside a holder, or the value itself if it isn't a holder.
    static Value getValue(Value value)
    {
        auto holder = value.as<IValueHolder>();
        return holder ? holder->getValue() : value;
    }
};
