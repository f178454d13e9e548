#pragma once

#include "runtime/Runtime.h"

// The global names that every script can use, such as NaN, Math and parseInt.
class TheKnownGlobals : public Object {
    CLASS()
public:
    static bool contains(Text name) { return find(name); }
    static Value getValue(Text name);

private:
    static const Value* find(const Text& name);
};
