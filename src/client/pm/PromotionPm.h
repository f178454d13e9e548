#pragma once

#include "runtime/Runtime.h"

class ApplicationLoginResponseMessage;
class ClaimPromotionResponse;
class GetPromotionUserDataResponse;
class PromotionData;
class PushNotificationMessage;

// The promotion that a player gets for a code. The code comes with the launch or with a push notification. If it is
// known in time, it is sent with the login, and otherwise with a separate request.
class PromotionPm : public Object {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<PromotionPm> instance;

    // The player's promotion, or null if there is none.
    PROPERTY virtual Ref<PromotionData> promotion() { return _promotion; }
    // Returns whether there is a promotion that the player hasn't seen.
    bool isPromotionValid() const;
    // Claims the promotion's prize. The callback gets the answer that grants the prize, or null.
    void claimPromotion(Function<void(Ref<ClaimPromotionResponse>)> onEnded = nullptr);

    // Returns the code for the login: that of a push notification or, if there is none, that of the launch.
    virtual Text getPromotionCodeFromRuntimeVars();
    PROPERTY Text pushNotificationPromotionCode() const { return _pushCode; }

    // ---- How far the start of the application has come ----
    bool mobileAppLoginRequested = false;
    PROPERTY bool afterAppLoginResponse() const { return _afterAppLoginResponse; }
    // Whether the lobby or a room has been shown.
    PROPERTY bool applicationReady() const { return _applicationReady; }
    PROPERTY bool receivedPromotionBySeperateRequest() const { return _receivedBySeparateRequest; }

    HANDLES void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);
    HANDLES void onGetPromotionUserDataResponse(Ref<GetPromotionUserDataResponse> response);

private:
    ON_INIT void init();
    ON_DESTROY void destroyByContext() { instance = nullptr; }
    void onApplicationReady();
    void onPushNotification(Ref<PushNotificationMessage> message);
    void processPushNotificationAfterRoomLogin(Text code);

    INJECT Function<void(Ref<Object>)> dispatcher;

    Ref<PromotionData> _promotion;
    Text _pushCode;
    // A promotion code that has arrived after the login, but before the lobby or a room was shown. Once one of them is
    // shown, the code is sent to the server.
    Text _waitingCode;
    bool _afterAppLoginResponse = false, _applicationReady = false, _receivedBySeparateRequest = false;
};
