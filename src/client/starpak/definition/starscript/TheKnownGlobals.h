#pragma once

#include "runtime/Runtime.h"

// The names that every script knows: NaN, Math, parseInt ...
class TheKnownGlobals : public Object {
    CLASS()
public:
    static bool contains(Text name) { return find(name); }
    static Value getValue(Text name);

private:
    static const Value* find(const Text& name);
};
