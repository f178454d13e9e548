#pragma once

#include "runtime/Runtime.h"

// How a movement speeds up and slows down: from 0 to 1 over the time from 0 to 1. The parameters are the
// overshoot of "back", or amplitude and period of "elastic"; NaN takes the usual ones.
struct Easing {
    double (*curve)(double time, double first, double second) = quadraticOut;
    double first = NaN;
    // A tween takes the period in the unit of its own duration.
    double second = NaN;

    using Curve = double(double, double, double);
    static Curve linear;
    static Curve quadraticIn, quadraticOut, quadraticInOut, quarticIn, quarticOut, quarticInOut;
    static Curve sineIn, sineOut, sineInOut, backIn, backOut, backInOut;
    static Curve elasticIn, elasticOut, elasticInOut, bounceIn, bounceOut, bounceInOut;
    // By a name as lists of the server give it, "Back.easeOut"; null for an unknown one.
    static Curve* named(const Text& name);
};
