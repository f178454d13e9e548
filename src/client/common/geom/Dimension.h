/*
 * Holds a size as two numbers and converts between it and a rectangle. The fields are public and
 * can be changed, so clone() is the way to get a copy that no other holder can alter.
 */
#pragma once

#include "runtime/Runtime.h"

// A width and a height. The operations return new objects and don't change this one.
class Dimension : public Object {
    CLASS()
public:
    explicit Dimension(double width = 0, double height = 0) : width(width), height(height) {}
    // Drops the rectangle's position; asRectangle() takes a new one.
    static Ref<Dimension> fromRectangle(Rectangle bounds) { return make<Dimension>(bounds.width, bounds.height); }

    // A size of 200 x 50, scaled by 0.5, gives 100 x 25.
    Ref<Dimension> scale(double factor) const { return make<Dimension>(width * factor, height * factor); }
    Ref<Dimension> add(double boundsWidth, double boundsHeight) const
    {
        return make<Dimension>(width + boundsWidth, height + boundsHeight);
    }
    Rectangle asRectangle(double x = 0, double y = 0) const { return {x, y, width, height}; }
    Ref<Dimension> clone() const { return make<Dimension>(width, height); }
    Text toString() const override { return Text("[width=") + width + ", height=" + height + "]"; }

    double width;
    double height;
};
