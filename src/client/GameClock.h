#pragma once

#include "runtime/Runtime.h"

// Knows the server's time: the device's time plus the difference to the server, which is measured during start-up.
// Nothing changes if somebody sets the device's clock afterwards. Times are milliseconds since 1970.
class GameClock : public Object {
    CLASS()
public:
    // The clock that the whole program uses. It is null until the server's time is known, and kept through restarts.
    static inline Ref<GameClock> instance;
    static void init(double serverNow) { instance = make<GameClock>(serverNow); }
    // The server's time, or the device's while the server's isn't known.
    PROPERTY static double availableNow();

    explicit GameClock(double serverNow);

    PROPERTY double nowTime() const;
    PROPERTY double nowDate() const { return nowTime(); }

    // Lets testers play at another date. Negative values are ignored.
    void initAlternateNow(double alternateNowValue);
    PROPERTY double alternateNowTime() const;
    PROPERTY double alternateNowDate() const { return alternateNowTime(); }

    double clientServerDelta;
    double alternateNowDelta = 0;
    bool alternateNowInUse = false;

private:
    // The device's time, as if its clock had never been set since this object was created.
    double deviceTime() const;

    const double _processStart;
};
