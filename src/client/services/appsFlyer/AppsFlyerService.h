#pragma once

#include "data/appsflyer/AppsFlyerRecords.h"

// Reports how far the players come to the partner that advertises the game.
class IAppsFlyerService : public Interface {
    INTERFACE()
    // Null until the data have arrived.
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
