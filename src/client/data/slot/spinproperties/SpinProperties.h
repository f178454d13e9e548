#pragma once

#include "common/tweens/EasingMethod.h"
#include "rpc/serialization/BaseOrvixRPCObject.h"

// For each reel, the milliseconds that it waits before it stops. A -1 stops all that still turn at once.
class SpinPropertiesStopDelays : public Object {
    CLASS()
public:
    Ref<List<int>> regular, quickStop, anticipation;
};

// A named change of the reels' speed, such as "Stop_Default" or "Anticipation_Default".
class SpinSpeedChanger : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text name;
    // In pixels a frame, and in seconds.
    RECEIVED double targetSpeed = 0, duration = 0, postDelay = 0;
    Ref<EasingMethod> easeMethod;
    // Null rather than empty.
    Ref<List<double>> easeParams;

    // The method with its parameters, for a tween; one that was made without eases in.
    UNLISTED Easing easing() const;
    Ref<SpinSpeedChanger> clone() const;
    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};

// How the reels move, as the server wishes. Speeds are pixels a frame, durations seconds, times and delays
// milliseconds. A set with an easing that the program doesn't know can't be read.
class SpinProperties : public BaseOrvixRPCObject {
    CLASS()
public:
    static constexpr const char* DEFAULT = "Default";
    static constexpr const char* FAST = "Fast";

    RECEIVED Text name;
    double frameRateFactor = 1;
    // From standing to the top speed.
    RECEIVED double spinStartDuration = 0;
    Ref<EasingMethod> spinStartEase;
    RECEIVED double spinMaxSpeed = 0;
    // Above this speed symbols are blurred, if spinBlurY is above 0.
    RECEIVED double spinBlurAtSpeed = 0, spinBlurY = 0;
    // For machines; the shared reels stop by the speed changer "Stop_Default".
    RECEIVED double spinStopDuration = 0;
    Ref<EasingMethod> spinStopEase;
    Ref<List<double>> spinStopEaseParams;
    RECEIVED int minimalSpinTime = 0;
    // One for each reel.
    RECEIVED Ref<List<int>> delaysAfterReelStart;
    Ref<SpinPropertiesStopDelays> stopDelays;
    Ref<List<Ref<SpinSpeedChanger>>> spinSpeedChangers;

    // Null when there is none.
    Ref<SpinSpeedChanger> getSpinSpeedChanger(Text name);
    // With speed changers of its own; the delays are shared.
    Ref<SpinProperties> clone() const;
    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};
