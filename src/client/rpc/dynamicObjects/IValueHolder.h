#pragma once

#include "runtime/Runtime.h"

// An object in a request or response (a wire object) that only contains a plain value, such as a number.
class IValueHolder : public Interface {
    INTERFACE()
    virtual Value getValue() = 0;
};

// Reads the plain values that are wrapped in objects of requests and responses.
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
