#pragma once

#include "runtime/Runtime.h"

class ApplicationLoginResponseMessage;
class HappyHourDynamicAsset;

// When this player's happy hour began, as the device remembers it.
class HappyHourUserData : public Object {
    CLASS()
public:
    // -1 is now.
    explicit HappyHourUserData(double id, double startTime = -1);

    // Of the happy hour's content.
    const double id;
    const double startTime;

    double getExpirationTime(double durationInSecs) const { return startTime + durationInSecs * 1000; }
    bool isActiveNow(double durationInSecs) const;

    Ref<Record> toDynamicObject() const;
    // Null for null.
    static Ref<HappyHourUserData> fromDynamicObject(Ref<Object> object);
    Text toString() const override;
};

// An offer that lasts for a fixed time from the moment a player first gets it. The client keeps that moment, so the
// time runs on over a restart; whether it runs is decided at the first login of each run.
class HappyHourPm : public Object {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<HappyHourPm> instance;

    // Null when the login had none.
    PROPERTY Ref<HappyHourDynamicAsset> happyHourAsset() const { return _asset; }
    // Whether there is one, though its time may be over.
    bool isActive() const { return bool(_asset); }
    // -1 when it doesn't run in this run of the application.
    double getTimeLeftForHappyHourInMs() const;
    // Not for its last seconds.
    bool shouldShowHappyHourOnScreen() const;
    PROPERTY Ref<Signal<>> happyHourEnded() const { return _ended; }

    HANDLES void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext();
    Ref<HappyHourUserData> chooseRecord();
    Ref<HappyHourUserData> beginPeriod(const char* reason);
    void checkForEnd();
    void disposePaks();

    Ref<HappyHourDynamicAsset> _asset;
    Ref<HappyHourUserData> _record;
    const Ref<Signal<>> _ended = make<Signal<>>();
};
