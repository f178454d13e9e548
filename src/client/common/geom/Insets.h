#pragma once

#include "runtime/Runtime.h"

// The space that is left free at the four sides of an area.
class Insets : public Object {
    CLASS()
public:
    explicit Insets(double top = 0, double left = 0, double bottom = 0, double right = 0)
        : top(top), left(left), bottom(bottom), right(right)
    {
    }

    PROPERTY double totalHeight() const { return top + bottom; }
    PROPERTY double totalWidth() const { return left + right; }

    double top, left, bottom, right;
};
