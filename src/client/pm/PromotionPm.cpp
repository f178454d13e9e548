/*
 * Takes promotion codes from push notifications, requests the promotion for them, and holds it
 * until it is claimed. The route of a pushed code depends on the start of the application: before
 * the login response it is kept for the login, after that it waits for the first view, and once
 * the lobby or a room is shown it is requested at once. A promotion can come with the login
 * response or with the answer to a separate request, and the separate answer takes precedence.
 */
#include "pm/PromotionPm.h"

#include "GameSignals.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/HostVarsManager.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/promotion/PromotionData.h"
#include "platform/log/Log.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"
#include "services/push/PushNotificationMessage.h"
#include "ui/lobby/login/ShowPromotionsOnLoginTask.h"

static constinit Log logger(PromotionPm::record);

void PromotionPm::init()
{
    auto signals = GameSignals::instance;
    signals->pushNotificationMessageReceived->add(this, &PromotionPm::onPushNotification);
    // Either signal may come first. The second one runs the same handler again, which then finds
    // no waiting code.
    signals->roomReadyForView->addOnce(this, &PromotionPm::onApplicationReady);
    signals->lobbyBecameVisible->addOnce(this, &PromotionPm::onApplicationReady);
    logger.info("Registered to push notifications");
    instance = this;
}

Text PromotionPm::getPromotionCodeFromRuntimeVars()
{
    return _pushCode ? _pushCode : HostVarsManager::getPromotionCode();
}

// ---- Codes that come by notification ----

void PromotionPm::onPushNotification(Ref<PushNotificationMessage> message)
{
    if (message->type != "Promotion")
        return;
    // Without a JSON object the code stays null, and none of the branches below sends a request
    // for it.
    auto json = Value(message->jsonObject).as<JSONObject>();
    Text code = json ? json->getString("code") : nullptr;
    logger.info("Received Promotion push notification! promotion code is: {0}, afterAppLoginRequest={1}, "
                "afterResponse={2}, _roomVisible={3}",
        code, mobileAppLoginRequested, _afterAppLoginResponse, _applicationReady);
    if (_applicationReady)
        return processPushNotificationAfterRoomLogin(code);
    // It is too late for the login and too early for a popup. A newer code replaces one that is
    // already waiting.
    if (_afterAppLoginResponse) {
        _waitingCode = code;
        return;
    }
    // The login picks this code up through getPromotionCodeFromRuntimeVars(). If the login has
    // already been requested, the code needs its own request.
    _pushCode = code;
    if (code && mobileAppLoginRequested)
        dispatcher(make<GetPromotionUserDataRequest>(code));
}

void PromotionPm::onApplicationReady()
{
    _applicationReady = true;
    // Emptied while it is read, so that the second signal can't request the same code again.
    if (Text code = std::exchange(_waitingCode, nullptr))
        processPushNotificationAfterRoomLogin(code);
}

void PromotionPm::processPushNotificationAfterRoomLogin(Text code)
{
    // The aspect is asked first, even for a null code, and can stop the request by returning true.
    if (notifyAspect<"PromotionPm.processPushNotificationAfterRoomLogin">(code) || code.isNull())
        return;
    logger.info("Processing promotion code {0}", code);
    dispatcher(make<GetPromotionUserDataRequest>(code));
}

// ---- What the server says of them ----

void PromotionPm::onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message)
{
    if (!message->firstLogin() && !message->userIdChanged())
        return;
    // Set before the early return below, so that later codes take the waiting route even if this
    // response's promotion is ignored.
    _afterAppLoginResponse = true;
    if (_receivedBySeparateRequest)
        return;
    _promotion = message->response()->promotionData;
    logger.info("onApplicationLoginResponseMessage: Promotion is={0}", _promotion);
}

void PromotionPm::onGetPromotionUserDataResponse(Ref<GetPromotionUserDataResponse> response)
{
    if (notifyAspect<"PromotionPm.onGetPromotionUserDataResponse">(this, response))
        return;
    // A null answer also clears the promotion held so far. It doesn't set the flag below, so a
    // login response can still supply one.
    _promotion = response->promotionData;
    if (!_promotion)
        return logger.info("Returned promotion is null, skipping");
    logger.info(
        "onGetPromotionUserDataResponse: Promotion code: {0} {1}", _promotion->promotionCode, _promotion->status);
    _receivedBySeparateRequest = true;
    // Before the first view the promotion is only stored, and no popup task starts here.
    if (!_applicationReady || notifyAspect<"PromotionPm.onGetPromotionUserDataResponse_roomVisible">(this, response))
        return;
    logger.info("Starting promotion task");
    make<ShowPromotionsOnLoginTask>()->execute();
}

bool PromotionPm::isPromotionValid() const { return _promotion && !_promotion->seenByUser(); }

void PromotionPm::claimPromotion(Function<void(Ref<ClaimPromotionResponse>)> onEnded)
{
    if (!_promotion)
        return onEnded ? onEnded(nullptr) : void();
    // Marked before the request goes out, so the mark stays even if the claim fails.
    _promotion->markSeenByUser();
    auto request = make<ClaimPromotionRequest>(_promotion->promotionCode);
    // The code is captured by value, because _promotion may have been replaced when the answer
    // comes. A null answer leaves the launch code remembered.
    request->onEnded = {this, [code = request->code, onEnded](Ref<ClaimPromotionResponse> claimed) {
                            if (claimed)
                                HostVarsManager::forgetPromotionCode(code);
                            if (onEnded)
                                onEnded(claimed);
                        }};
    dispatcher(request);
}
