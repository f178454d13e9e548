#pragma once

#include "runtime/Runtime.h"

class ApplicationLoginResponseMessage;
class HappyHourDynamicAsset;

// Says when the player's happy hour has started. A happy hour is an offer for a limited time. This record is saved on
// the device.
class HappyHourUserData : public Object {
    CLASS()
public:
    // Creates the record for a happy hour. If startTime is -1, the happy hour starts now.
    explicit HappyHourUserData(double id, double startTime = -1);

    // The id of the happy hour's dynamic asset, which is the server's description of the offer.
    const double id;
    const double startTime;

    double getExpirationTime(double durationInSecs) const { return startTime + durationInSecs * 1000; }
    bool isActiveNow(double durationInSecs) const;

    Ref<Record> toDynamicObject() const;
    // Creates the record from an object that was saved on the device. Returns null if the object is null.
    static Ref<HappyHourUserData> fromDynamicObject(Ref<Object> object);
    Text toString() const override;
};

// An offer that lasts for a fixed time, from the moment when the player first gets it. That moment is saved on the
// device, so a restart doesn't prolong the offer. The first login of each run decides whether there is a happy hour.
class HappyHourPm : public Object {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<HappyHourPm> instance;

    // The offer of the happy hour, or null if the login brought none.
    PROPERTY Ref<HappyHourDynamicAsset> happyHourAsset() const { return _asset; }
    // Returns whether there is a happy hour, even if its time is over.
    bool isActive() const { return bool(_asset); }
    // Returns the rest of the happy hour in milliseconds, or -1 if there is no happy hour in this run of the
    // application.
    double getTimeLeftForHappyHourInMs() const;
    // Returns whether to show the happy hour on the screen. It is hidden during its last seconds.
    bool shouldShowHappyHourOnScreen() const;
    PROPERTY Ref<Signal<>> happyHourEnded() const { return _ended; }

    HANDLES void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext() { instance = nullptr; }
    Ref<HappyHourUserData> chooseRecord();
    Ref<HappyHourUserData> beginPeriod(const char* reason);
    void checkForEnd();
    void disposePaks();

    Ref<HappyHourDynamicAsset> _asset;
    Ref<HappyHourUserData> _record;
    const Ref<Signal<>> _ended = make<Signal<>>();
};
