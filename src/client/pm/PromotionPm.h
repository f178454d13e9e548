#pragma once

#include "runtime/Runtime.h"

class ApplicationLoginResponseMessage;
class ClaimPromotionResponse;
class GetPromotionUserDataResponse;
class PromotionData;
class PushNotificationMessage;

// What a player gets for a code, which comes with the launch or with a push notification. A code that is known in time
// goes with the login; a later one is asked for by itself.
class PromotionPm : public Object {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<PromotionPm> instance;

    // Null for none.
    PROPERTY virtual Ref<PromotionData> promotion() { return _promotion; }
    // Whether there is one that the player has not seen.
    bool isPromotionValid() const;
    // The callback is given the answer that grants the prize, or null.
    void claimPromotion(Function<void(Ref<ClaimPromotionResponse>)> onEnded = nullptr);

    // For the login: that of a notification, else that of the launch.
    virtual Text getPromotionCodeFromRuntimeVars();
    PROPERTY Text pushNotificationPromotionCode() const { return _pushCode; }

    // ---- How far the start has come ----
    bool mobileAppLoginRequested = false;
    PROPERTY bool afterAppLoginResponse() const { return _afterAppLoginResponse; }
    // The lobby or a room has been shown.
    PROPERTY bool applicationReady() const { return _applicationReady; }
    PROPERTY bool receivedPromotionBySeperateRequest() const { return _receivedBySeparateRequest; }

    HANDLES void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);
    HANDLES void onGetPromotionUserDataResponse(Ref<GetPromotionUserDataResponse> response);

private:
    ON_INIT void init();
    ON_DESTROY void destroyByContext();
    void onApplicationReady();
    void onPushNotification(Ref<PushNotificationMessage> message);
    void processPushNotificationAfterRoomLogin(Text code);

    INJECT Function<void(Ref<Object>)> dispatcher;

    Ref<PromotionData> _promotion;
    Text _pushCode;
    // It came after the login, and before anything could be shown.
    Text _waitingCode;
    bool _afterAppLoginResponse = false, _applicationReady = false, _receivedBySeparateRequest = false;
};
