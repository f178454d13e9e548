/*
 * Collects club notifications from logins, spin answers and polls, and queues them for display.
 * All sources end in processClubNotifications(), which drops what is outdated and records the
 * latest progress. Polling begins some time after a login, and from then on each tick of the
 * application's timer tries to show the earliest notification through ShowClubNotificationTask.
 * That task takes it from the queue and reports it back as shown, which keeps older ones of the
 * same club out.
 */
#include "pm/club/ClubNotificationsPm.h"

#include "GameSignals.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ListSearch.h"
#include "common/utils/TimeoutHelper.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/club/Club.h"
#include "data/slot/SpinResponse.h"
#include "platform/log/Log.h"
#include "pm/club/ClubPm.h"
#include "pm/club/ShowClubNotificationTask.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"
#include "ui/GameTimer.h"
#include "ui/polling/DataPollingService.h"

static constinit Log logger(ClubNotificationsPm::record);

// The first delay is necessary because the message of the login is set after its signal was dispatched.
constexpr int kWaitForLoginMessageMs = 100, kWaitBeforePollingMs = 30'000;

void ClubNotificationsPm::init()
{
    instance = this;
    GameSignals::instance->applicationLoginResponseArrived->add(this, [this](Ref<ApplicationLoginResponse> response) {
        TimeoutHelper::invokeLater(
            {this, &ClubNotificationsPm::afterApplicationLogin, response}, kWaitForLoginMessageMs);
    });
    GameSignals::instance->spinResponse->add(this, &ClubNotificationsPm::onSpinResponse);
    if (auto service = DataPollingService::instance)
        service->responseArrivedSignal()->add(this, &ClubNotificationsPm::onPollingResponse);
}

// ---- Where they come from ----

void ClubNotificationsPm::afterApplicationLogin(Ref<ApplicationLoginResponse> response)
{
    auto message = ApplicationLoginResponseMessage::Current;
    // Notifications in the login's answer count only at the first login or after a change of user.
    // Polling starts in either case.
    if (message && (message->firstLogin() || message->userIdChanged()))
        for (auto group : listOf<ClubGroup>(response->clubGroups()))
            processClubNotifications(group->notifications);
    TimeoutHelper::invokeLater({this, &ClubNotificationsPm::startPolling}, kWaitBeforePollingMs);
}

void ClubNotificationsPm::onSpinResponse(Ref<SpinResponse> response)
{
    if (auto clubs = response->getAppendixValue("clubsGameData").as<ClubsGameData>())
        processClubNotifications(clubs->clubNotifications);
}

void ClubNotificationsPm::startPolling()
{
    auto service = DataPollingService::instance;
    // This runs after each login, so the earlier registration is removed before the new one is
    // made.
    service->removeDataPollingScheduler(DataPollingSchedulerId::Scheduler_60_Seconds, this);
    service->scheduleDataPolling(DataPollingSchedulerId::Scheduler_60_Seconds, this);
    GameTimer::instance()->application()->add(this, &ClubNotificationsPm::onTick);
}

Ref<BaseOrvixRPCObject> ClubNotificationsPm::createDataPollingRequest() { return make<ClubNotificationRequest>(); }

void ClubNotificationsPm::onPollingResponse(Ref<BaseOrvixRPCObject> response)
{
    // The signal also delivers answers to the requests of other pollers, such as ClubPm, so the
    // type decides.
    if (auto answer = as<ClubNotificationResponse>(response))
        processClubNotifications(answer->notifications);
}

// ---- The queue ----

void ClubNotificationsPm::processClubNotifications(Ref<List<Ref<ClubNotification>>> received)
{
    // An aspect that returns true takes over the whole list, and then the second aspect below
    // isn't notified.
    if (notifyAspect<"ClubNotificationsPm.processClubNotifications">(this, received))
        return;
    for (auto& notification : presentIn(received))
        addNotification(notification);
    notifyAspect<"ClubNotificationsPm.processClubNotifications.after">(this, received);
}

void ClubNotificationsPm::addNotification(const Ref<ClubNotification>& notification)
{
    double club = notification->clubId, time = notification->notificationTime;
    // This comes before the checks for the queue, so progress counts even if the notification
    // won't be shown. The field is set before the signal because listeners may read it.
    if (notification->clubNotificationType == ClubNotificationType::Progress
        && (!_latestProgress || time > _latestProgress->notificationTime)) {
        _latestProgress = notification;
        ClubPm::instance->mirtazAppUserClubGoalsChanged()->dispatch();
    }
    // If one of time 50 was shown for this club, those of times 40 and 50 are dropped here, and
    // one of time 60 goes on.
    if (firstIn(_shown, [&](auto& shown) { return shown.clubId == club && shown.notificationTime >= time; }))
        return;
    // Equal times count as older, so a notification that arrives twice waits only once. Other
    // clubs' notifications keep their places.
    std::erase_if(
        _queue->items(), [&](auto& older) { return older->clubId == club && older->notificationTime <= time; });
    _queue->push(notification);
    logger.debug("Adding notification: {0}, notifications count={1}", notification, _queue->size());
}

Ref<ClubNotification> ClubNotificationsPm::removeEarliestNotification()
{
    return _queue->isEmpty() ? nullptr : _queue->shift();
}

// ---- Showing them ----

void ClubNotificationsPm::onTick()
{
    if (!hasNotificationsToShow())
        return;
    // If the task can't start now, the notification stays in the queue and the next tick tries
    // again.
    if (auto task = make<ShowClubNotificationTask>(); task->wantsToStart())
        task->execute();
}
