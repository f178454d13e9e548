#pragma once

#include "runtime/Class.h"

struct Point {
    double x = 0;
    double y = 0;
    bool operator==(const Point&) const = default;
};

struct Rectangle {
    double x = 0;
    double y = 0;
    double width = 0;
    double height = 0;
    double right() const { return x + width; }
    double bottom() const { return y + height; }
    bool isEmpty() const { return !(width > 0 && height > 0); }
    bool contains(Point p) const { return p.x >= x && p.x < right() && p.y >= y && p.y < bottom(); }
    // Returns the smallest rectangle that contains this one and the other. Empty rectangles are ignored.
    Rectangle united(const Rectangle& other) const;
    Rectangle intersected(const Rectangle& other) const;
    bool operator==(const Rectangle&) const = default;
};

// A transformation that maps (x, y) to (a x + c y + tx, b x + d y + ty).
struct Matrix {
    double a = 1;
    double b = 0;
    double c = 0;
    double d = 1;
    double tx = 0;
    double ty = 0;

    Point map(Point p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    // Returns the smallest upright rectangle that contains the transformed one.
    Rectangle map(const Rectangle& r) const;
    // Returns a matrix that applies this transformation first, then the other.
    Matrix then(const Matrix& other) const;
    // Returns the matrix that undoes this one. If there is none, returns one that maps everything to the origin.
    Matrix inverted() const;
    bool operator==(const Matrix&) const = default;
};

// These classes convert a point, a rectangle or a matrix to a Value and back. The value is a record with the same
// members, so that a script can read `bounds.width`, for example.
template <> struct Converted<Point> {
    static constexpr bool known = true;
    static Value toValue(const Point& point);
    static Point fromValue(const Value& value);
};
template <> struct Converted<Rectangle> {
    static constexpr bool known = true;
    static Value toValue(const Rectangle& rectangle);
    static Rectangle fromValue(const Value& value);
};
template <> struct Converted<Matrix> {
    static constexpr bool known = true;
    static Value toValue(const Matrix& matrix);
    static Matrix fromValue(const Value& value);
};
