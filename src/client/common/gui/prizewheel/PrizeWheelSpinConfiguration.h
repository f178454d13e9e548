#pragma once

#include "runtime/Runtime.h"

class EasingMethod;

// How a prize wheel is seen to move: a disc that turns, or a strip that slides down.
class PrizeWheelStyle : public Enum {
    CLASS()
public:
    static Constant<PrizeWheelStyle> Pizza, Reel;
};

class RotateDirection : public Enum {
    CLASS()
public:
    static Constant<RotateDirection> ClockWise, CounterClockWise;

    // Null for null; an error for another name.
    static Ref<RotateDirection> from(Text name) { return constantNamed<RotateDirection>(name); }
};

// How a prize wheel spins, and what is drawn on it, as its artist wrote it down.
class PrizeWheelSpinConfiguration : public Object {
    CLASS()
public:
    static Ref<PrizeWheelSpinConfiguration> fromDynamicObject(Ref<MapBase> config);

    // Speeding up, in seconds.
    double spinStartDuration = NaN;
    Ref<EasingMethod> spinStartEasing;
    // In degrees a frame.
    double maxSpeed = NaN;
    // From the start until the wheel takes its result, in seconds.
    double minimalSpinDuration = NaN;
    // Slowing down.
    double spinStopDuration = NaN;
    Ref<EasingMethod> spinStopEasing;
    // Null for the usual ones.
    Ref<Array> spinStopEaseParams;
    // How many equal slices are drawn; NaN for one a prize.
    double geometricalSlices = NaN;

    PROPERTY Ref<RotateDirection> rotateDirection() const { return _rotateDirection; }
    // How many of the equal slices the prize covers.
    int getSliceSize(int index) const;

private:
    Ref<RotateDirection> _rotateDirection = RotateDirection::ClockWise;
    Ref<Map<int, int>> _specialSlices = make<Map<int, int>>();
};
