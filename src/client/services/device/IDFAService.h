#pragma once

#include "runtime/Runtime.h"

class ApplicationLoginResponseMessage;

// Keeps the server informed of the id by which advertisers know the phone. The phone is asked once in a process.
class IDFAService : public Object {
    CLASS()
public:
    virtual void init();
    // The id by which advertisers know the phone. Null until it is known.
    PROPERTY virtual Text advertisingId() { return _deviceId; }

    HANDLES void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);

private:
    ON_DESTROY void destroyByContext();
    void retrieveAdId();
    static void onAdvertisingId(Text id);
    void compare();

    // The current service. The phone's answer may arrive after a restart. It then goes to the new service.
    static inline Ref<IDFAService> _current;
    static inline bool _isStarted = false, _hasDeviceId = false;
    static inline Text _deviceId;
    bool _hasServerId = false;
    Text _serverId;
};
