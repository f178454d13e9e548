#pragma once

#include "data/app/CommandRequestMessage.h"

class ITask;

// Reaches the player while the game is closed.
class IPushNotificationsService : public Interface {
    INTERFACE()
    // Asks for the player's permission. Null when it is not the time for that.
    virtual Ref<ITask> getRequestPushAuthorisationTask() = 0;
    // At every start of the application.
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
    Ref<ITask> getRequestPushAuthorisationTask() override;
    void init() override {}
};

class RegisterDeviceForPushRequest : public CommandRequestMessage {
    CLASS()
public:
    explicit RegisterDeviceForPushRequest(Text deviceUUID = nullptr, Text pushToken = nullptr)
        : deviceUUID(deviceUUID), pushToken(pushToken)
    {
    }

    SENT Text deviceUUID, pushToken;
};
