#pragma once

#include "runtime/Runtime.h"

class PrizeWheelSpinConfiguration;

// How a wheel slows down.
class SpinDeceleration : public Object {
    CLASS()
public:
    // The angle that it turns in each frame.
    const Ref<List<double>> speedValues = make<List<double>>();
    // Their sum.
    double totalDistance = 0;
};

class SpinDecelerationHelper : public Object {
    CLASS()
public:
    static Ref<SpinDeceleration> computeDecelerationDegrees(Ref<PrizeWheelSpinConfiguration> configuration);
    // At which angle, from 0 up to 360, the slice stands at the pointer. At 0 that is the first one. They are drawn
    // clockwise; on a strip from the top down, with the first one again below the last.
    static double computeNormalizedDegrees(int slice, int sliceCount, Ref<PrizeWheelSpinConfiguration> configuration);
};
