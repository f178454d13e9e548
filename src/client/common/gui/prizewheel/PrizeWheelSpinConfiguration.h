#pragma once

#include "runtime/Runtime.h"

class EasingMethod;

// How a prize wheel looks: a disc that turns, or a strip that moves downwards.
class PrizeWheelStyle : public Enum {
    CLASS()
public:
    static Constant<PrizeWheelStyle> Pizza, Reel;
};

// The direction in which a prize wheel turns.
class RotateDirection : public Enum {
    CLASS()
public:
    static Constant<RotateDirection> ClockWise, CounterClockWise;

    // Returns the direction with this name, or null for null. Throws an error for an unknown name.
    static Ref<RotateDirection> from(Text name) { return constantNamed<RotateDirection>(name); }
};

// How a prize wheel spins, and how many slices are drawn on it. Artists specify this in the wheel's art.
class PrizeWheelSpinConfiguration : public Object {
    CLASS()
public:
    static Ref<PrizeWheelSpinConfiguration> fromDynamicObject(Ref<MapBase> config);

    // The time for speeding up, in seconds.
    double spinStartDuration = NaN;
    Ref<EasingMethod> spinStartEasing;
    // The speed of the wheel between speeding up and slowing down, in degrees per frame.
    double maxSpeed = NaN;
    // The shortest time from the start until the wheel may begin to stop, in seconds.
    double minimalSpinDuration = NaN;
    // The time for slowing down, in seconds.
    double spinStopDuration = NaN;
    Ref<EasingMethod> spinStopEasing;
    // The parameters of `spinStopEasing`. If this is null, it uses its default parameters.
    Ref<Array> spinStopEaseParams;
    // The number of equal slices that are drawn. NaN means one for each prize.
    double geometricalSlices = NaN;

    PROPERTY Ref<RotateDirection> rotateDirection() const { return _rotateDirection; }
    // Returns how many of the equal slices this prize covers.
    int getSliceSize(int index) const;

private:
    Ref<RotateDirection> _rotateDirection = RotateDirection::ClockWise;
    Ref<Map<int, int>> _specialSlices = make<Map<int, int>>();
};
