/*
 * Holds two values of any kind, which are set on creation and can only be read afterwards.
 */
#pragma once

#include "runtime/Runtime.h"

// Two values that belong together.
class Pair : public Object {
    CLASS()
public:
    explicit Pair(Value first = nullptr, Value second = nullptr) : _first(std::move(first)), _second(std::move(second))
    {
    }

    PROPERTY const Value& first() const { return _first; }
    PROPERTY const Value& second() const { return _second; }

private:
    Value _first, _second;
};
