#pragma once

#include "runtime/Runtime.h"

class PrizeWheelSpinConfiguration;

// How a prize wheel slows down.
class SpinDeceleration : public Object {
    CLASS()
public:
    // How far the wheel turns in each frame, in degrees.
    const Ref<List<double>> speedValues = make<List<double>>();
    // The sum of `speedValues`.
    double totalDistance = 0;
};

// Computes how a prize wheel has to move to stop at a slice.
class SpinDecelerationHelper : public Object {
    CLASS()
public:
    static Ref<SpinDeceleration> computeDecelerationDegrees(Ref<PrizeWheelSpinConfiguration> configuration);
    // Returns the wheel's angle, from 0 up to 360, at which this slice is at the pointer. At the angle 0, the first
    // slice is there. Slices are drawn clockwise; on a strip they are drawn from top to bottom, with the first one
    // again below the last.
    static double computeNormalizedDegrees(int slice, int sliceCount, Ref<PrizeWheelSpinConfiguration> configuration);
};
