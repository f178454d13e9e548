#pragma once

#include "data/app/CommandRequestMessage.h"

class ITask;

// Lets the server send notifications to the player while the game is closed.
class IPushNotificationsService : public Interface {
    INTERFACE()
    // Returns a task that asks the player to allow notifications, or null if this is not the time to ask.
    virtual Ref<ITask> getRequestPushAuthorisationTask() = 0;
    // Connects the service to the signals of the application. Called at every start.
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
    Ref<ITask> getRequestPushAuthorisationTask() override { return nullptr; }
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
