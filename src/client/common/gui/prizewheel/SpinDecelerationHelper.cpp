/*
 * Turns a spin configuration into the frame-by-frame turns of a slowing wheel, and into the angle
 * at which a slice meets the pointer; neither function keeps any state.
 */
#include "common/gui/prizewheel/SpinDecelerationHelper.h"

#include "common/gui/StageHelper.h"
#include "common/gui/prizewheel/PrizeWheelSpinConfiguration.h"
#include "common/tweens/EasingMethod.h"

Ref<SpinDeceleration> SpinDecelerationHelper::computeDecelerationDegrees(Ref<PrizeWheelSpinConfiguration> configuration)
{
    auto deceleration = make<SpinDeceleration>();
    auto easing = configuration->spinStopEasing;
    auto* curve = easing ? easing->tweenFunction() : Easing::quadraticOut;
    auto parameters = configuration->spinStopEaseParams;
    auto parameter = [&](int i) { return parameters ? parameters->valueAt(i).toNumber() : NaN; };

    int frames = StageHelper::getFramesForSeconds(configuration->spinStopDuration);
    for (int frame = 1; frame <= frames; ++frame) {
        // What the curve leaves up to 1 is the share of the top speed. With 4 frames, a top speed
        // of 20 and a linear curve, the turns are 15, 10, 5 and 0, in total 30 degrees.
        double done = curve(double(frame) / frames, parameter(0), parameter(1) / frames);
        double speed = configuration->maxSpeed * (1 - done);
        deceleration->speedValues->push(speed);
        deceleration->totalDistance += speed;
    }
    return deceleration;
}

double SpinDecelerationHelper::computeNormalizedDegrees(
    int slice, int sliceCount, Ref<PrizeWheelSpinConfiguration> configuration)
{
    // The middle of the result's slice, measured in equal parts from the middle of the first part.
    double middle = (configuration->getSliceSize(slice) - 1) / 2.;
    // A slice can span several parts. With the sizes 1, 2 and 1 in 4 parts, the middle of slice 1
    // is at 0.5 + 1 = 1.5 parts, so 135 degrees, or 225 if the wheel turns clockwise.
    for (int before = 0; before < slice; ++before)
        middle += configuration->getSliceSize(before);
    double degrees = std::fmod(middle * 360 / sliceCount, 360);
    bool isClockWise = configuration->rotateDirection() == RotateDirection::ClockWise;
    return isClockWise && degrees > 0 ? 360 - degrees : degrees;
}
