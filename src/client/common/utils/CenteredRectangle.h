/*
 * Converts a rectangle stored by centre and size to one given by its corner: centre (10, 10) and
 * size 4 by 6 give the corner (8, 7).
 */
#pragma once

#include "runtime/Runtime.h"

// A rectangle given by its centre.
class CenteredRectangle : public Object {
    CLASS()
public:
    CenteredRectangle(double x, double y, double width, double height) : x(x), y(y), width(width), height(height) {}

    Rectangle toRectangle() const { return {x - width / 2, y - height / 2, width, height}; }

    double x, y;
    double width, height;
};
