#pragma once

#include "runtime/Runtime.h"

// Reaches the player while the game is closed.
class IPushNotificationsService : public Interface {
    INTERFACE()
    virtual void init() = 0;
};

class PushNotificationsService : public Object {
    CLASS()
public:
    static inline Ref<IPushNotificationsService> instance;
};

class DummyPushNotificationsService : public Object, public virtual IPushNotificationsService {
    CLASS()
public:
    void init() override {}
};

// Not built yet: the notifications.
class MobilePushNotificationsService : public Object, public virtual IPushNotificationsService {
    CLASS()
public:
    void init() override {}
};
