#pragma once

#include "runtime/Runtime.h"

class ApplicationLoginResponseMessage;

// Keeps the server told of the id by which advertisers know the phone. The phone is asked once in a process.
class IDFAService : public Object {
    CLASS()
public:
    virtual void init();
    // Null until it is known.
    PROPERTY virtual Text advertisingId() { return _deviceId; }

    HANDLES void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);

private:
    ON_DESTROY void destroyByContext();
    void retrieveAdId();
    static void onAdvertisingId(Text id);
    void compare();

    // The answer may come after a restart, and is for whoever is there then.
    static inline Ref<IDFAService> _current;
    static inline bool _isStarted = false, _hasDeviceId = false;
    static inline Text _deviceId;
    bool _hasServerId = false;
    Text _serverId;
};
