#pragma once

#include "common/tweens/EasingMethod.h"
#include "rpc/serialization/BaseOrvixRPCObject.h"

// How many milliseconds each reel waits before it stops. -1 stops all remaining reels at once.
class SpinPropertiesStopDelays : public Object {
    CLASS()
public:
    Ref<List<int>> regular, quickStop, anticipation;
};

// A change of the reels' speed, with a name such as "Stop_Default" or "Anticipation_Default".
class SpinSpeedChanger : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text name;
    // The speed is in pixels per frame, the duration in seconds.
    RECEIVED double targetSpeed = 0, duration = 0, postDelay = 0;
    Ref<EasingMethod> easeMethod;
    // The parameters of the easing method. Null if there are none.
    Ref<List<double>> easeParams;

    // Returns the easing for a tween. Without a method it is a sine curve that starts slowly.
    UNLISTED Easing easing() const;
    Ref<SpinSpeedChanger> clone() const;
    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};

// The movement of the reels. Speeds are in pixels per frame, durations in seconds, and times and delays in
// milliseconds. The application throws an error if it doesn't know the easing.
class SpinProperties : public BaseOrvixRPCObject {
    CLASS()
public:
    static constexpr const char* DEFAULT = "Default";
    static constexpr const char* FAST = "Fast";

    RECEIVED Text name;
    double frameRateFactor = 1;
    // How long the reel takes to reach its maximum speed.
    RECEIVED double spinStartDuration = 0;
    Ref<EasingMethod> spinStartEase;
    RECEIVED double spinMaxSpeed = 0;
    // Symbols are blurred while the reel moves faster than this, if `spinBlurY` is greater than 0.
    RECEIVED double spinBlurAtSpeed = 0, spinBlurY = 0;
    // How long the reel takes to stop. Only some slot machines use this value. The others use the speed changer
    // "Stop_Default".
    RECEIVED double spinStopDuration = 0;
    Ref<EasingMethod> spinStopEase;
    Ref<List<double>> spinStopEaseParams;
    RECEIVED int minimalSpinTime = 0;
    // The delay after the start of each reel, with one value for each reel.
    RECEIVED Ref<List<int>> delaysAfterReelStart;
    Ref<SpinPropertiesStopDelays> stopDelays;
    Ref<List<Ref<SpinSpeedChanger>>> spinSpeedChangers;

    // Returns the speed changer with this name, or null if there is none.
    Ref<SpinSpeedChanger> getSpinSpeedChanger(Text name);
    // Returns a copy that has its own speed changers, but shares the lists of delays.
    Ref<SpinProperties> clone() const;
    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};
