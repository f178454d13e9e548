#pragma once

#include "data/appsflyer/AppsFlyerRecords.h"

// Tells the partner that advertises the game how far the players get in it.
class IAppsFlyerService : public Interface {
    INTERFACE()
    // What the partner knows about how the player came to install the game. Null until the data have arrived.
    PROPERTY virtual Ref<AppsFlyerConversationData> conversationData() = 0;
    virtual void sendVideoAdWatchedEvent() = 0;
    virtual void sendInterstitialWatchedEvent() = 0;
    virtual void sendCoinsSpentEvent(double coinsAmount) = 0;
    virtual void sendCompletedTutorialEvent() = 0;
};

class AppsFlyerService : public Object {
    CLASS()
public:
    static inline Ref<IAppsFlyerService> instance;
};
