/*
 * Decides whether to ask for notification permission, and carries the question out. getTask checks
 * the schedule; executeImpl records the attempt, then either shows the game's popup or goes
 * straight to the system. The popup's answer comes back through onAnswered, and both ways meet in
 * requestAuthNative, which picks the step that fits the phone's current status.
 */
#include "services/pushnotifications/RequestPushAuthorisationTask.h"

#include "Platform.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/HostVarsManager.h"
#include "platform/extensions/PushNotifications.h"
#include "platform/log/Log.h"
#include "pm/ClientActivityPm.h"
#include "services/ClientActivity.h"
#include "services/IntervalConfigHelper.h"
#include "services/pushnotifications/MobilePushNotificationsService.h"
#include "services/pushnotifications/PushNotificationsService.h"
#include "ui/application/BrandHelper.h"

constexpr auto kAuthorised = "authorised";
// getTask checks the same two keys that executeImpl updates, so they must stay in step.
constexpr auto kRequestInterval = "client.pushNotificationConfig.requestAuthInterval";
constexpr auto kLastRequest = "PushAuthorisationTask.lastDisplayDate";

RequestPushAuthorisationPopup::RequestPushAuthorisationPopup()
    : CustomizedPopup(
          BrandHelper::replaceVelocityStringsInUrl("gpu/${brand_or_core}/application/notifications-popup.starpak"),
          "com.orvanta.RequestPushAuthorisationPopup")
{
    closeButton()->closeButton("declineButton");
    postInit({this, [this] {
                  popup->fishSmartButton("approveButton", {this, [this] {
                                                               // Set before the popup closes, because onAnswered
                                                               // reads it on completion. Closing the popup in
                                                               // another way leaves it false.
                                                               approved = true;
                                                               popupCloseRequest();
                                                           }});
              }});
}

Ref<MobilePushNotificationsService> RequestPushAuthorisationTask::service()
{
    return as<MobilePushNotificationsService>(PushNotificationsService::instance);
}

Ref<RequestPushAuthorisationTask> RequestPushAuthorisationTask::getTask()
{
    // The host variable forces the question, even if the player has already agreed or the interval
    // hasn't passed.
    bool isDue = HostVarsManager::getBoolean("showPushPopup")
        || (!notifyAspect<"RequestPushAuthorisationTask.getTaskByIntervals.before">() && !service()->isPushAuthorized()
            && IntervalConfigHelper::isDue(kRequestInterval, kLastRequest));
    return isDue ? make<RequestPushAuthorisationTask>(true) : nullptr;
}

void RequestPushAuthorisationTask::executeImpl(Ref<ExecutionContext>)
{
    Log(record).info("execute start:: displayInternalPopup{0}", _displayInternalPopup);
    // Recorded before anything is shown, so a question that the player leaves unanswered still
    // counts towards the interval.
    IntervalConfigHelper::noteDisplay(kLastRequest);
    IntervalConfigHelper::advanceCookieIntervals(kRequestInterval);
    if (!_displayInternalPopup) {
        requestAuthNative();
        return dispatchComplete();
    }
    auto popup = make<RequestPushAuthorisationPopup>();
    popup->getCompleteSignal()->addOnce(this, &RequestPushAuthorisationTask::onAnswered, popup);
    popup->execute();
}

void RequestPushAuthorisationTask::onAnswered(Ref<RequestPushAuthorisationPopup> popup)
{
    if (Platform::current->isAndroidOrIos()) {
        // The logged status is the one before the system's question, since requestAuthNative runs
        // afterwards.
        ClientActivityPm::staticLogClientActivity(make<ClientActivity>("RequestPushTask")
                ->logBoolean(popup->approved)
                ->log(service()->authorisationStatus()));
        if (popup->approved)
            requestAuthNative();
    }
    dispatchComplete();
}

void RequestPushAuthorisationTask::requestAuthNative()
{
    if (Platform::current->isEmulatorOrWindows())
        return;
    Text status = service()->authorisationStatus();
    Log(record).info("requestAuthNative authorisationStatus={0}", status);
    // Where permission exists or isn't needed, registration can start at once. An undecided player
    // gets the system's question. For other statuses, such as "denied", only the phone's settings
    // can change the choice, so they are opened if possible.
    if (Platform::current->isAndroid() || status == kAuthorised)
        service()->register_();
    else if (status == "not_determined" || status == "unknown")
        service()->requestAuthorisation();
    else
        turn([] {
            if (PushNotifications::the().canOpenSettings())
                PushNotifications::the().openSettings();
        });
}
