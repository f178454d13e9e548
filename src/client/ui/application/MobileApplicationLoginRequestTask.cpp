/*
 * Logs the player in: it sends a request that describes the device, adds the static data to the
 * response and hands the result to the rest of the program. The path runs from
 * dispatchLoginRequest() through onAnswer() to LoadAppLoginStaticDataTask, and from there to
 * deliver(). The task is itself a listener of the response signal, through init(), and schedules
 * its own completion when the message comes by. Failures on the way end in dispatchError(), so
 * that the task doesn't stay open.
 */
#include "ui/application/MobileApplicationLoginRequestTask.h"

#include "Brand.h"
#include "GameClock.h"
#include "GameProperties.h"
#include "GameSignals.h"
#include "LoginFailure.h"
#include "Platform.h"
#include "com/kelvark/JsonLogger.h"
#include "common/ApplicationExecution.h"
#include "common/persistent/HostCookieManager.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/HostVarsManager.h"
#include "common/utils/TimeoutHelper.h"
#include "data/app/ApplicationLoginRequest.h"
#include "data/app/ApplicationLoginResponse.h"
#include "platform/application/Application.h"
#include "platform/clock/Clock.h"
#include "platform/log/Log.h"
#include "pm/PromotionPm.h"
#include "rpc/OrvixRPC.h"
#include "services/appsFlyer/MobileAppsFlyerService.h"
#include "services/device/IDFAService.h"
#include "services/lobby/AccountTakeover.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"
#include "ui/application/LoadAppLoginStaticDataTask.h"
#include "ui/application/TandivoGameControllerMobile.h"
#include "ui/application/layout/DeviceLayoutHelper.h"
#include "ui/application/loaders/UrlBytesLoadTask_MobileCache.h"

static constinit Log logger(MobileApplicationLoginRequestTask::record);

// The approximate size of the response.
constexpr double kExpectedBytes = 600000;
// Leaves time for the response to reach all listeners before the task completes.
constexpr int kCompletionDelayMs = 50;

// Must run before the response is dispatched, because the task only completes through this
// subscription.
void MobileApplicationLoginRequestTask::init()
{
    ApplicationLoginResponseMessage::responseSignal()->register_("Subscriber_ApplicationLoginRequestTask",
        {this, &MobileApplicationLoginRequestTask::onApplicationLoginResponseMessage});
}

// ---- The request ----

Ref<MobileApplicationLoginRequest> MobileApplicationLoginRequestTask::createRequest() const
{
    auto request = make<MobileApplicationLoginRequest>();
    request->userName = HostCookieManager::getAppCookie()->read("Tests.UserName").to<Text>();
    request->promotionCode = promotionPm->getPromotionCodeFromRuntimeVars();
    request->campaignMessageId = HostVarsManager::getCampaignMessageId();
    // Positive east of Greenwich: 120 for a clock two hours ahead of UTC. The getTimezoneOffset()
    // of JavaScript has the opposite sign.
    request->timezoneOffset = Clock::the().minutesAheadOfUtc(Clock::the().now());
    request->brandName = Brand::current->lowerCasedProgramName();
    request->deviceUuid = GameProperties::getDeviceId();
    // An override from the host vars takes precedence over the id of the device. The check is for
    // null, so an override that is set but empty still counts.
    request->deviceNativeId = HostVarsManager::overrideDeviceNativeId.isNull()
        ? GameProperties::getDeviceNativeId()
        : HostVarsManager::overrideDeviceNativeId;
    request->clientVersion = HostVarsManager::getApplicationVersion();
    request->capabilities = Application::the().capabilities();
    request->platform = Platform::current->name();
    // The layout has to be the one from before the login, since the response isn't there yet.
    request->deviceType = DeviceLayoutHelper::getInstance()->getDeviceGameLayoutTypeBeforeLogin()->deviceType();
    auto controller = TandivoGameControllerMobile::instance;
    request->os = controller->deviceOs;
    request->model = controller->deviceModel;
    request->appsFlyerUID = appsFlyerService->getAppsFlyerUID();
    request->advertisingId = idfaService->advertisingId();
    request->inviterId = HostVarsManager::getInviterId();
    return request;
}

void MobileApplicationLoginRequestTask::dispatchLoginRequest()
{
    logger.info("Dispatching Application Login Request Message");
    auto request = createRequest();
    logger.info("Promotion code is: {0}", request->promotionCode);
    GameSignals::instance->loadPhase->dispatch("Server Login...");
    auto call = make<OrvixRPC>("mobileLobbyFacade", "loginToApplication", request);
    call->addCallback({this, &MobileApplicationLoginRequestTask::onAnswer});
    call->setAttemptTimeouts({15000, 20000});
    call->setReconnectingMessageTimeout(15000);
    // Passes the call's own signal on to the global one, at most once per login request.
    call->reconnectingMessage()->addOnce(GameSignals::instance->reconnectingMessage, &Signal<>::dispatch);
    call->onError({this, &MobileApplicationLoginRequestTask::onLoginRequestRPCFailed});
    call->onProgress()->add(this, &MobileApplicationLoginRequestTask::onLoginProgress);
    call->call();
    promotionPm->mobileAppLoginRequested = true;
}

void MobileApplicationLoginRequestTask::onLoginProgress(Ref<ProgressEvent> event)
{
    // The size is only an estimate, so the result is capped: 300000 bytes give 0.5, and 900000
    // bytes give 1 instead of 1.5.
    dispatchProgress(std::min(event->bytesLoaded / kExpectedBytes, 1.));
}

bool MobileApplicationLoginRequestTask::onLoginRequestRPCFailed(Ref<OrvixRPCError> error)
{
    Text text = reportLoginFailure(logger, *error, "#MOBILE_APP_LOGIN_ERROR#", "Application login failed");
    // A null text means that there is nothing to dispatch here, so the task stays open in that
    // case.
    if (!text.isNull())
        dispatchError(text);
    return true;
}

// ---- The response ----

void MobileApplicationLoginRequestTask::onAnswer(Value answer, Ref<ApplicationLoginRequest> request)
{
    // The cast gives null for an answer of another type, which is reported as an error instead of
    // being used.
    if (auto response = answer.as<MobileApplicationLoginResponse>())
        loadStaticDataOnApplicationLoginResponse(response, request);
    else
        dispatchError("The response to the login has the wrong type: " + answer.toText());
}

void MobileApplicationLoginRequestTask::loadStaticDataOnApplicationLoginResponse(
    Ref<MobileApplicationLoginResponse> applicationLoginResponse, Ref<ApplicationLoginRequest>)
{
    constexpr auto kArrived = "Server Login Response Arrived!";
    GameSignals::instance->loadPhase->dispatch(kArrived);
    logger.info("{0}", JsonLogger::formatEvent(kArrived));
    // The clock is created by the first login only. A later login in the same process keeps it,
    // and just sets the alternate time anew.
    if (!GameClock::instance)
        GameClock::init(applicationLoginResponse->now);
    GameClock::instance->initAlternateNow(applicationLoginResponse->alternateNow);

    auto staticData = make<LoadAppLoginStaticDataTask>(applicationLoginResponse,
        make<UrlBytesLoadTask_MobileCache>("Lobby_Rooms"), make<UrlBytesLoadTask_MobileCache>("Asset_Versions"));
    staticData->getErrorSignal()->addOnce(this, &MobileApplicationLoginRequestTask::dispatchError);
    // The lambda holds a reference to the response, which keeps it alive while the files load. By
    // the time deliver() runs, the task has added the rooms and asset versions to this same
    // object.
    staticData->getCompleteSignal()->addOnce(
        this, [this, applicationLoginResponse] { deliver(applicationLoginResponse); });
    // Comes after both listeners are connected, because the task can fail at once, for example
    // when the response has no URL for the rooms.
    staticData->execute();
}

// If a listener throws an error, the login fails. The player can then try again instead of waiting for ever.
void MobileApplicationLoginRequestTask::deliver(Ref<ApplicationLoginResponse> response)
{
    // The application has restarted in the meantime and logs in again.
    if (ApplicationExecution::isTaskOutdated(this))
        return;
    try {
        dispatchApplicationLoginResponse(response);
    } catch (const std::exception& error) {
        // The listener in this class may already have scheduled the completion before another one
        // threw. Without this, the task would report an error and then complete 50 ms later.
        TimeoutHelper::clearTimeoutById(_completion);
        reportUncaught(error);
        dispatchError(Error::from(error).message());
    }
}

void MobileApplicationLoginRequestTask::dispatchApplicationLoginResponse(Ref<ApplicationLoginResponse> response)
{
    auto message = make<ApplicationLoginResponseMessage>(response, true, true);
    // Listeners of the response run first, since the signal further down announces that the models
    // are initialized. An exception in any of these steps skips the rest and ends up in deliver().
    ApplicationLoginResponseMessage::responseSignal()->dispatchWithData(message);
    dispatchMessage(message);
    AccountTakeover::onFirstLogin(response->user->id);
    GameSignals::instance->applicationModelsInitialized->dispatchInTurns();
    notifyAspect<"ApplicationModelsInitialized">();
}

void MobileApplicationLoginRequestTask::onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message)
{
    // Messages that aren't marked as a first login come through the same signal and must not
    // complete this task. The timer's id is kept so that deliver() can cancel it.
    if (message->firstLogin())
        _completion = TimeoutHelper::invokeLater({this, [this] { dispatchComplete(); }}, kCompletionDelayMs);
}
