#pragma once

#include "data/appsflyer/AppsFlyerRecords.h"

// Tells whoever advertises the game how far its players come.
class IAppsFlyerService : public Interface {
    INTERFACE()
    // Null until it is known.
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
