#pragma once

#include "runtime/Runtime.h"

// How a movement speeds up and slows down. The curve gets the time, from 0 at the start to 1 at the end, and returns
// which part of the way is done by then. Its parameters are the overshoot of "back", or the amplitude and period of
// "elastic". NaN means the default.
struct Easing {
    double (*curve)(double time, double first, double second) = quadraticOut;
    double first = NaN;
    // The second parameter of the curve. Only "elastic" has one: its period. For a tween, it is in the same unit as the
    // duration.
    double second = NaN;

    using Curve = double(double, double, double);
    static Curve linear;
    static Curve quadraticIn, quadraticOut, quadraticInOut, quarticIn, quarticOut, quarticInOut;
    static Curve sineIn, sineOut, sineInOut, backIn, backOut, backInOut;
    static Curve elasticIn, elasticOut, elasticInOut, bounceIn, bounceOut, bounceInOut;
    // Returns the curve with this name, such as "Back.easeOut". The server uses these names. Returns null if the name
    // is unknown.
    static Curve* named(const Text& name);
};
