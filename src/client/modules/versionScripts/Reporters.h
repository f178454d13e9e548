#pragma once

#include "runtime/Runtime.h"

class ApplicationAssetActivityLogRequest;
class AspectJoinPoint;
class OrvixRPC;
class RedshiftEvent;

// The classes in this file report events in the program to the analysts, until the program restarts.

// Reports "rpc_request_timeout" for each attempt of a remote call that timed out on a phone or tablet.
class RpcTimeoutsReporter : public Object {
    CLASS()
public:
    static void install();

private:
    static void onAttemptTimeout(Ref<AspectJoinPoint> point);
};

// Reports "client_spin" for each spin in the Mirtaz edition: how long the response took, and the frame rate and memory
// use of the device.
class SpinStatsReporter : public Object {
    CLASS()
public:
    static void install();

private:
    void start();
    void countSession();
    void onFrame() { ++_frames; }
    void onSecond();
    void onResponse(Ref<AspectJoinPoint> point);
    void onAttemptTimeout(Ref<AspectJoinPoint> point);
    void logSpin(Ref<OrvixRPC> call, bool isAnswered);
    Ref<RedshiftEvent> eventOf(Ref<OrvixRPC> call, bool isAnswered) const;

    int dailySessionCount = 0;
    int fps = 0;
    int spinCount = 0;
    // The number of frames and of seconds since the frame rate was last calculated.
    int _frames = 0, _seconds = 0;
};

// Reports "asset_saw", "asset_clicked" and "asset_purchased" when the player sees, clicks or buys scheduled content.
class AssetEventsReporter : public Object {
    CLASS()
public:
    static void install();

private:
    static void report(Ref<ApplicationAssetActivityLogRequest> activity);
};
