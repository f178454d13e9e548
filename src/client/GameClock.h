#pragma once

#include "runtime/Runtime.h"

// What time it is for the server: the device's clock plus the difference measured once. Times are
// milliseconds since 1970.
class GameClock : public Object {
    CLASS()
public:
    // Null until the server's time is known; a restart keeps it.
    static inline Ref<GameClock> instance;
    static void init(double serverNow) { instance = make<GameClock>(serverNow); }
    // The device's time as long as there is no clock.
    PROPERTY static double availableNow();

    explicit GameClock(double serverNow);

    PROPERTY double nowTime() const;
    PROPERTY double nowDate() const { return nowTime(); }

    // Testers play at another date. A negative one changes nothing.
    void initAlternateNow(double alternateNowValue);
    PROPERTY double alternateNowTime() const;
    PROPERTY double alternateNowDate() const { return alternateNowTime(); }

    double clientServerDelta;
    double alternateNowDelta = 0;
    bool alternateNowInUse = false;
};
