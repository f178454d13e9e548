#pragma once

#include "data/appsflyer/AppsFlyerRecords.h"
#include "services/appsFlyer/AppsFlyerService.h"

// Reports to the partner that advertises the game, but only from phones.
class MobileAppsFlyerService : public Object, public virtual IAppsFlyerService {
    CLASS()
public:
    // The running service. Null before init().
    static inline Ref<MobileAppsFlyerService> instance;

    virtual void init();
    // Returns the id by which the partner knows the device.
    virtual Text getAppsFlyerUID();

    Ref<AppsFlyerConversationData> conversationData() override;
    // Sets whether the data are also sent to the game server.
    virtual void setConversationDataSend(bool enabled);
    void onProcessAppsFlyerConversationDataResponse(Value playerData);

    void sendVideoAdWatchedEvent() override { send("af_videoad_watched"); }
    void sendInterstitialWatchedEvent() override { send("af_interstitial_watched"); }
    void sendCoinsSpentEvent(double coinsAmount) override;
    void sendCompletedTutorialEvent() override { send("af_completed_tutorial"); }

private:
    ON_DESTROY void destroyByContext();
    void startExtension();
    void onConversionData(Text data) { keep(true, data); }
    void onConversionFailure(Text message) { keep(false, message); }
    void keep(bool success, Text data);
    void stopListening();
    void sendConversationData();
    void onUserIdChanged();
    void onLeveledUp(int level);
    void send(Text event, Ref<JSONObject> values = nullptr);

    // Whether the partner's library for phones has been started in this process.
    static inline bool _isStarted = false;
    Ref<AppsFlyerConversationData> _conversationData;
    bool _sendsConversationData = false;
};
