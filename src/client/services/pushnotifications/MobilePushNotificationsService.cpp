/*
 * Starts the push extension once per process, sends the device token to the server when it differs
 * from the one in the login response, and turns opened notifications into messages for the game.
 * Token and login can arrive in either order; both lead to compareTokens, which acts once it has
 * both. Opened payloads wait in a queue until the application is active and not restarting, then
 * go through parseAndDispatchNotification. Since this object outlives a restart, its flags decide
 * what init does again.
 */
#include "services/pushnotifications/MobilePushNotificationsService.h"

#include "ApplicationRestartHelper.h"
#include "GameProperties.h"
#include "GameSignals.h"
#include "Platform.h"
#include "common/utils/AspectHooks.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/redshift/RedshiftEvent.h"
#include "platform/application/Application.h"
#include "platform/extensions/PushNotifications.h"
#include "platform/log/Log.h"
#include "pm/ClientActivityPm.h"
#include "pm/RedshiftEventPm.h"
#include "rpc/OrvixRPC.h"
#include "rpc/serialization/JSONObject.h"
#include "services/ClientActivity.h"
#include "services/device/NexesManager.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"
#include "services/push/PushNotificationMessage.h"
#include "services/pushnotifications/RequestPushAuthorisationTask.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/MobileApplicationConfiguration.h"

static constinit Log logger(MobilePushNotificationsService::record);

using Self = MobilePushNotificationsService;

constexpr auto kAuthorised = "authorised", kDenied = "denied";

// ---- The start ----

bool MobilePushNotificationsService::isExtensionIgnored()
{
    return Platform::current->isEmulatorOrWindows() || NexesManager::instance()->isIgnoreNex(NexName::PushNotification);
}

void MobilePushNotificationsService::init()
{
    if (notifyAspect<"MobilePushNotificationsService.init.start">(this))
        return;
    ApplicationLoginResponseMessage::responseSignal()->register_(
        "Subscriber_MobilePushNotificationsService", {this, &Self::onApplicationLoginResponseMessage});
    // Reset at every start, so that clicks are held back until onModelsInitialized runs again.
    _areModelsInitialised = false;
    GameSignals::instance->applicationModelsInitialized->addOnce(this, &Self::onModelsInitialized);
    GameSignals::instance->appActivationStateChanged->add(this, &Self::dispatchOpened);
    // Once a restart begins, payloads stay in the queue until the next init, so none goes to a
    // game that is shutting down.
    ApplicationRestartHelper::onNextRestart({this, [this] { _isRestarting = true; }});
    _isRestarting = false;
    // After a restart only the subscriptions above are needed again. Payloads that came in
    // meanwhile are still queued, and go out now if the application is active.
    if (_isInitialised) {
        logger.info("MobilePushNotificationsService was already initialized");
        return dispatchOpened();
    }

    logger.info("Init was called");
    instance = this;
    if (!Platform::current->isAndroidOrIos())
        return logger.info("Not Android or iOS - Ignoring");
    if (isExtensionIgnored())
        return;
    // The flag is set first, so the extension is started at most once per process. Registering
    // here serves players who have already allowed notifications; others follow through
    // onAuthorisationChanged or the permission task.
    if (!std::exchange(_isExtensionStarted, true)) {
        startExtension();
        if (isPushAuthorized())
            register_();
    }
    _isInitialised = true;
}

void MobilePushNotificationsService::startExtension()
{
    try {
        logger.info("PushNotifications Initializing Starting...");
        auto& push = PushNotifications::the();
        push.start();
        if (!push.isSupported())
            return logger.warn("Push Notification are NOT Supported!");
        logger.info("PushNotifications Initializing is supported");
        // Listeners are added before setUp, so that signals raised during it find a receiver.
        listen();

        auto setUp = make<PushSetUp>();
        setUp->service = Platform::current->isAndroid() ? "fcm" : "apns";
        setUp->channelId = setUp->channelName = "channel_1";
        setUp->sound = "notification.mp3";
        push.setUp(
            notifyAspect<"MobilePushNotificationsService.init.setup", Ref<PushSetUp>>(this, setUp).value_or(setUp));
    } catch (const Error& error) {
        logger.error("Failed to init push notifications!: {0}", error.message());
    }
}

void MobilePushNotificationsService::listen()
{
    auto& push = PushNotifications::the();
    push.authorisationChanged->add(this, &Self::onAuthorisationChanged);
    push.registered->add(this, &Self::onRegistered);
    push.unregistered->add(this, [this] { _isRegistered = false; });
    push.opened->add(this, &Self::onOpened);
    push.groupOpened->add(this, &Self::onGroupOpened);
    push.registrationFailed->add([](Text reason) { logger.warn("The registration has failed: {0}", reason); });
    push.noted->add([](Text event) { logger.info("{0}", event); });
}

// ---- Permission ----

Text MobilePushNotificationsService::authorisationStatus()
{
    try {
        return PushNotifications::the().authorisationStatus();
    } catch (const Error& error) {
        logger.error("The authorisation status is not known: {0}", error.message());
        return nullptr;
    }
}

bool MobilePushNotificationsService::isPushAuthorized()
{
    if (isExtensionIgnored())
        return false;
    Text status = authorisationStatus();
    logger.info("Push Authorisation status={0}", status);
    // On iOS only "authorised" counts. On other platforms every known status does, even "denied";
    // null, the result of a failed query, does not.
    return Platform::current->isIOS() ? status == kAuthorised : !status.isNull();
}

void MobilePushNotificationsService::requestAuthorisation()
{
    try {
        // The question itself is asked inside the log statement, so removing that statement would
        // also remove the question. The player's answer arrives later through
        // onAuthorisationChanged.
        if (!isExtensionIgnored())
            logger.info("requestAuthorisation: {0}", PushNotifications::the().requestAuthorisation());
    } catch (const Error& error) {
        logger.error("The player can't be asked for notifications: {0}", error.stackText());
    }
}

Ref<ITask> MobilePushNotificationsService::getRequestPushAuthorisationTask()
{
    return RequestPushAuthorisationTask::getTask();
}

void MobilePushNotificationsService::onAuthorisationChanged(Text status)
{
    logger.info("Authorisation changed: {0}", status);
    if (notifyAspect<"MobilePushNotificationsService.onAuthorisationChangedEvent.before">(this, status))
        return;
    // If the phone is already registered, onRegistered reads the token again and compares it.
    // Otherwise register_ starts the registration, and the token follows with the registered
    // signal.
    if (status == kAuthorised)
        _isRegistered ? onRegistered() : register_();
}

// ---- The token ----

void MobilePushNotificationsService::register_()
{
    if (isExtensionIgnored())
        return;
    if (_isRegistered)
        return logger.info("Already registered. ignoring register request");
    try {
        bool isAccepted = PushNotifications::the().registerDevice();
        logger.info("register: {0}", isAccepted);
        if (!isAccepted)
            return;
    } catch (const Error& error) {
        return logger.error("Error in PushNotifications register {0}", error.stackText());
    }
    // Set once the phone accepts the request, even if the token hasn't arrived yet, so that a
    // second call doesn't register again. A refusal or an error leaves the flag as it was, and a
    // later call can try again.
    _isRegistered = true;
    MobileApplicationConfiguration::instance()->setPushNotificationsRegistered(true);
}

void MobilePushNotificationsService::onRegistered()
{
    _isRegistered = _hasDeviceToken = true;
    _deviceToken = PushNotifications::the().deviceToken();
    compareTokens();
}

void MobilePushNotificationsService::onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> msg)
{
    auto login = as<MobileApplicationLoginResponse>(msg->response());
    if (!msg->firstLogin() || !login)
        return;
    _serverToken = login->pushToken;
    _hasServerToken = true;

    // Asks only if the status is known and not "denied", for example "not_determined" on iOS. On
    // Android a known status already counts as authorised, so the question is skipped there.
    // Passing false leaves out the game's own popup and goes straight to the system's question.
    if (!isExtensionIgnored()
        && ApplicationPm::instance->getSystemParameter("client.pushNotificationConfig.requestAuthOnAppLogin") == "true"
        && !isPushAuthorized())
        if (Text status = authorisationStatus(); !status.isNull() && status != kDenied)
            make<RequestPushAuthorisationTask>(false)->execute();
    compareTokens();
}

// Runs after each arrival of a token or login, and sends only a device token that the server
// lacks. With server token null and device token "A", it sends "A" and logs isFirst as true; the
// next call finds both equal and stops. With "A" on the server and "B" on the phone, it sends "B"
// and logs false.
void MobilePushNotificationsService::compareTokens()
{
    auto masked = [](const Text& token) { return token.isNull() ? "null" : "***"; };
    logger.info("Comparing device and server tokens. deviceToken={0}, serverToken={1}, deviceArrived={2}, "
                "serverArrived={3}",
        masked(_deviceToken), masked(_serverToken), _hasDeviceToken, _hasServerToken);
    if (!_hasServerToken || _deviceToken.isNull() || _deviceToken == _serverToken)
        return;

    logger.info("Sending new token to server");
    bool isFirst = std::exchange(_serverToken, _deviceToken).isNull();
    auto call = make<OrvixRPC>("mobilePushRegistrationFacade", "registerDeviceForPush",
        make<RegisterDeviceForPushRequest>(GameProperties::getDeviceNativeId(), _deviceToken));
    // Keeps the token out of the log, as masked does above.
    call->setIsRequestJsonPrintedToLog(false);
    call->call();
    ClientActivityPm::staticLogClientActivity(make<ClientActivity>("RegisterPushToken")->logBoolean(isFirst));
}

// ---- What a notification carries ----

// Returns null if the notification contains no messages.
static Ref<JSONArray> messagesIn(const Text& payload)
{
    auto json = JSONObject::fromString(payload);
    // The fields may sit at the top level or in an object under "data", which takes precedence.
    if (auto data = json->getAny("data").as<JSONObject>())
        json = data;
    Value custom = json->getAny("customData");
    // The custom data may be an object or a text containing one, which is parsed here. Text that
    // can't be parsed stays text, so the check below throws and the caller gives up on this
    // notification.
    if (custom.isText() && custom.toText()) {
        try {
            custom = JSONObject::fromString(custom.toText());
        } catch (const Error&) {
            logger.info("Failed to parse to json CustomData: {0}", custom.toText());
        }
    }
    if (!custom.as<JSONObject>())
        throw Error("the notification has no custom data");
    return custom.as<JSONObject>()->getArray("messages");
}

void MobilePushNotificationsService::parseAndDispatchNotification(Text payload)
{
    if (notifyAspect<"MobilePushNotificationsService.parseAndDispatchNotification">(this, payload))
        return;
    logger.info("parseAndDispatchNotification Notification payload: {0}", payload);
    try {
        auto messages = messagesIn(payload);
        for (int i = 0; messages && i < messages->getLength(); ++i) {
            auto json = messages->itemAt(i).as<JSONObject>();
            if (!json)
                continue;
            auto message = make<PushNotificationMessage>(json->getString("type"), json);
            logger.info(
                "Dispatching push notification from the type={0}, message={1}", message->type, json->asString());
            GameSignals::instance->pushNotificationMessageReceived->dispatch(message);
            // Subscribers get every message first; only the type "Log" is also reported as a
            // click. Before the models are ready, it waits for onModelsInitialized in a field that
            // holds a single message, so a later one replaces it.
            if (message->type == "Log" && _areModelsInitialised)
                reportClick(message, false);
            else if (message->type == "Log")
                _deferredClick = message;
        }
    } catch (const Error& error) {
        logger.error("Exception parsing push notification: {0}", error.stackText());
    }
}

void MobilePushNotificationsService::onOpened(Text payload)
{
    _openedPayloads.push_back(payload);
    dispatchOpened();
}

// Waits until the application is active. It can restart when it becomes active, and would then lose the notifications.
void MobilePushNotificationsService::dispatchOpened()
{
    if (_isRestarting || !Application::the().isActive())
        return;
    // The queue is emptied before the loop, so a payload that is opened during dispatch joins a
    // new queue instead of changing the one being walked, and none is handled twice.
    for (auto& payload : std::exchange(_openedPayloads, {}))
        parseAndDispatchNotification(payload);
}

void MobilePushNotificationsService::onGroupOpened(Ref<List<Text>> payloads)
{
    for (Text payload : payloads)
        logger.info("In the opened group: {0}", payload);
    // Only the first payload of a group is dispatched; the others are just logged.
    if (!payloads->isEmpty())
        onOpened(payloads->first());
}

void MobilePushNotificationsService::onModelsInitialized()
{
    _areModelsInitialised = true;
    if (auto message = std::exchange(_deferredClick, nullptr))
        reportClick(message, true);
}

void MobilePushNotificationsService::reportClick(Ref<PushNotificationMessage> message, bool atStart)
{
    auto json = message->jsonObject.as<JSONObject>();
    auto event = make<RedshiftEvent>("push_notification_clicked");
    // The values are passed without names, so their order is part of the event and must not
    // change.
    event->logStrings({json->getString("pushType"), json->getString("pushName"), json->getString("contentText"),
        Platform::current->name(), json->getString("promotionCode"), Text::of(atStart)});
    if (auto sender = RedshiftEventPm::instance)
        sender->logEvent(event);
}
