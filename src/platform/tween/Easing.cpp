/*
 * Computes the curves that tweens move along, and finds them by name. Most curves are built from a
 * function that speeds up: outOf() reverses it, and inOutOf() joins both at half time. The elastic
 * curves instead share a function for the remaining distance, and choose the default period
 * themselves. Curves may leave the range from 0 to 1 on the way, so callers must accept such
 * values.
 */
#include "platform/tween/Easing.h"

#include <numbers>

constexpr double kPi = std::numbers::pi;

// A curve that slows down is the reverse of one that speeds up. An in-out curve consists of both.
template <class In> static double outOf(In in, double time) { return 1 - in(1 - time); }
// Each half runs at double speed over half the way. With square(), a time of 0.25 gives 0.25 / 2 =
// 0.125, and 0.75 gives 1 - 0.125 = 0.875.
template <class In> static double inOutOf(In in, double time)
{
    return time < 0.5 ? in(time * 2) / 2 : 1 - in(2 - time * 2) / 2;
}

static double square(double time) { return time * time; }
static double fourth(double time) { return time * time * time * time; }
static double sine(double time) { return 1 - std::cos(time * kPi / 2); }

// The result is negative until time reaches overshoot / (overshoot + 1), about 0.63 by default,
// which moves backwards first. The factor also applies to the default.
static auto back(double overshoot, double factor = 1)
{
    overshoot = factor * (std::isnan(overshoot) ? 1.70158 : overshoot);
    return [overshoot](double time) { return time * time * ((overshoot + 1) * time - overshoot); };
}

// Returns the distance from the goal of a movement that swings around it. It is 1 at the start.
static double elastic(double time, double amplitude, double period, double direction)
{
    // With an amplitude below 1, the movement could not begin at a distance of 1.
    amplitude = amplitude > 1 ? amplitude : 1;
    // The arcsine makes the distance 1 at the start: for an amplitude of 2 it is the angle whose
    // sine is 0.5, and 2 * 0.5 = 1. The direction only matters for amplitudes above 1, as the
    // swing otherwise starts at its peak and is the same both ways.
    double angle = std::asin(1 / amplitude) + direction * time * 2 * kPi / period;
    return amplitude * std::pow(2, -10 * time) * std::sin(angle);
}

static double bounce(double time)
{
    // This is 2.75 squared, so the arcs below meet exactly at a result of 0. Their peaks are 1,
    // 0.25, 0.0625 and 0.015625, each a quarter of the one before. A time of 0.5 falls into the
    // second arc and gives about 0.234.
    constexpr double steep = 7.5625;
    double back = 1 - time;
    if (back < 1 / 2.75)
        return 1 - steep * square(back);
    if (back < 2 / 2.75)
        return 1 - (steep * square(back - 1.5 / 2.75) + 0.75);
    if (back < 2.5 / 2.75)
        return 1 - (steep * square(back - 2.25 / 2.75) + 0.9375);
    return 1 - (steep * square(back - 2.625 / 2.75) + 0.984375);
}

// Default periods, as a part of the duration. They replace any period that isn't above 0, which
// includes NaN.
constexpr double kPeriod = 0.3;
constexpr double kPeriodInOut = 0.45;

double Easing::linear(double time, double, double) { return time; }
double Easing::quadraticIn(double time, double, double) { return square(time); }
double Easing::quadraticOut(double time, double, double) { return outOf(square, time); }
double Easing::quadraticInOut(double time, double, double) { return inOutOf(square, time); }
double Easing::quarticIn(double time, double, double) { return fourth(time); }
double Easing::quarticOut(double time, double, double) { return outOf(fourth, time); }
double Easing::quarticInOut(double time, double, double) { return inOutOf(fourth, time); }
double Easing::sineIn(double time, double, double) { return sine(time); }
double Easing::sineOut(double time, double, double) { return outOf(sine, time); }
double Easing::sineInOut(double time, double, double) { return inOutOf(sine, time); }
double Easing::bounceIn(double time, double, double) { return bounce(time); }
double Easing::bounceOut(double time, double, double) { return outOf(bounce, time); }
double Easing::bounceInOut(double time, double, double) { return inOutOf(bounce, time); }

double Easing::backIn(double time, double overshoot, double) { return back(overshoot)(time); }
double Easing::backOut(double time, double overshoot, double) { return outOf(back(overshoot), time); }
double Easing::backInOut(double time, double overshoot, double) { return inOutOf(back(overshoot, 1.525), time); }

double Easing::elasticIn(double time, double amplitude, double period)
{
    return elastic(1 - time, amplitude, period > 0 ? period : kPeriod, 1);
}
double Easing::elasticOut(double time, double amplitude, double period)
{
    return 1 - elastic(time, amplitude, period > 0 ? period : kPeriod, -1);
}
double Easing::elasticInOut(double time, double amplitude, double period)
{
    // Choose the default before calling the other two curves, which would use kPeriod instead.
    // Each half has its own time from 0 to 1, so 0.45 is a part of that half.
    period = period > 0 ? period : kPeriodInOut;
    return time < 0.5 ? elasticIn(time * 2, amplitude, period) / 2
                      : (1 + elasticOut(time * 2 - 1, amplitude, period)) / 2;
}

Easing::Curve* Easing::named(const Text& name)
{
    // The quadratic curves have no name here. Code uses them directly, as Easing does for its
    // default.
    static constexpr std::pair<std::string_view, Curve*> curves[] = {
        {"Linear.easeNone", linear},
        {"Linear.easeIn", linear},
        {"Linear.easeOut", linear},
        {"Linear.easeInOut", linear},
        {"Sine.easeIn", sineIn},
        {"Sine.easeOut", sineOut},
        {"Sine.easeInOut", sineInOut},
        {"Quart.easeIn", quarticIn},
        {"Quart.easeOut", quarticOut},
        {"Quart.easeInOut", quarticInOut},
        {"Back.easeIn", backIn},
        {"Back.easeOut", backOut},
        {"Back.easeInOut", backInOut},
        {"Bounce.easeIn", bounceIn},
        {"Bounce.easeOut", bounceOut},
        {"Bounce.easeInOut", bounceInOut},
        {"Elastic.easeIn", elasticIn},
        {"Elastic.easeOut", elasticOut},
        {"Elastic.easeInOut", elasticInOut},
    };
    for (auto& [known, curve] : curves)
        if (name == known)
            return curve;
    return nullptr;
}
