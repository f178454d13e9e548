#pragma once

#include "runtime/Runtime.h"

class ApplicationAssetActivityLogRequest;
class AspectJoinPoint;
class OrvixRPC;
class RedshiftEvent;

// They turn what happens in the program into events for the analysts, until it restarts.

// "rpc_request_timeout", for each attempt of a call that a phone or tablet has waited for in vain.
class RpcTimeoutsReporter : public Object {
    CLASS()
public:
    static void install();

private:
    static void onAttemptTimeout(Ref<AspectJoinPoint> point);
};

// "client_spin", in the Mirtaz edition: how long each spin's answer took, and how the device was doing.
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
    // Since the frame rate was last worked out.
    int _frames = 0, _seconds = 0;
};

// "asset_saw", "asset_clicked" and "asset_purchased": what the player does with scheduled content.
class AssetEventsReporter : public Object {
    CLASS()
public:
    static void install();

private:
    static void report(Ref<ApplicationAssetActivityLogRequest> activity);
};
