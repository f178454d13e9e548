#pragma once

#include "runtime/Runtime.h"

// The version of a package's format.
class RaraPakVersion : public Object {
    CLASS()
public:
    explicit RaraPakVersion(int x = 0, int y = 0, int z = 0) : x(x), y(y), z(z), numericValue(toNumeric(x, y, z)) {}

    const int x, y, z;
    // The version as a single number, which makes it easy to compare versions.
    const double numericValue;

    static double toNumeric(int x, int y, int z) { return x * 1e6 + y * 1e3 + z; }
    Text toString() const override { return Text::of(x) + "." + Text::of(y) + "." + Text::of(z); }
};
