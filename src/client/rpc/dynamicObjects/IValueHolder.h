#pragma once

#include "runtime/Runtime.h"

// A wire object that only carries a plain value.
class IValueHolder : public Interface {
    INTERFACE()
    virtual Value getValue() = 0;
};

class ValueHolderUtils : public Object {
    CLASS()
public:
    // What a holder holds; any other value itself.
    static Value getValue(Value value)
    {
        auto holder = value.as<IValueHolder>();
        return holder ? holder->getValue() : value;
    }
};
