#pragma once

#include "runtime/Runtime.h"

// What is known of how the player came to install the game, as the advertiser tells it.
class AppsFlyerConversationData : public Object {
    CLASS()
public:
    // The room that the advert promised; -1 and null without one.
    virtual double getRoomIdFromData() { return -1; }
    virtual Text getRoomNameFromData() { return nullptr; }
};

class IAppsFlyerService : public Interface {
    INTERFACE()
    // Null until it is known.
    PROPERTY virtual Ref<AppsFlyerConversationData> conversationData() = 0;
};

class AppsFlyerService : public Object {
    CLASS()
public:
    static inline Ref<IAppsFlyerService> instance;
};

// Not built yet: the way to the advertiser; it knows nothing.
class MobileAppsFlyerService : public Object, public virtual IAppsFlyerService {
    CLASS()
public:
    // Null before init().
    static inline Ref<MobileAppsFlyerService> instance;

    virtual void init() { instance = this; }
    Ref<AppsFlyerConversationData> conversationData() override { return nullptr; }
    // Whether the game server wants the data, too.
    virtual void setConversationDataSend(bool /*enabled*/) {}
    // The device's id there.
    virtual Text getAppsFlyerUID() { return nullptr; }

private:
    ON_DESTROY void destroyByContext() { instance = nullptr; }
};
