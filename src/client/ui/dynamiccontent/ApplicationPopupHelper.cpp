/*
 * Picks the popups that are due for an event and wraps them in a task sequence that records when
 * each was seen. isScheduledForNow() compares the schedule with the time from lastSeen(), and
 * markSeen() writes that time once a popup has completed. Both use the key from keyOf(), in the
 * app cookie and in the map _seen, which steps in when the cookie has no value.
 */
#include "ui/dynamiccontent/ApplicationPopupHelper.h"

#include "GameClock.h"
#include "common/persistent/HostCookieManager.h"
#include "common/tasks/NoOpTask.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/TimeSpan.h"
#include "data/dynamiccontent/ApplicationPopupDynamicAsset.h"
#include "gameBase/popups/DynamicAssetPopup.h"
#include "pm/DynamicAssetsPm.h"

#include <chrono>

constexpr double kNever = -1;

static Text keyOf(const Ref<ApplicationPopupDynamicAsset>& popup) { return Text("notification_") + popup->id; }

// Returns the same time one month earlier, in UTC. If that month is shorter, returns its last day.
static double monthBefore(double time)
{
    using namespace std::chrono;
    // Only whole days are subtracted, so the time of day stays the same. For 31 March, 31 February
    // isn't a valid date, so the last day of February is used, which is 31 days earlier in a
    // common year.
    sys_days today{days(toInt32(time / TimeSpan::MILLISECONDS_IN_DAY))};
    auto then = year_month_day(today) - months(1);
    sys_days day = then.ok() ? sys_days(then) : sys_days(then.year() / then.month() / last);
    return time - double((today - day).count()) * TimeSpan::MILLISECONDS_IN_DAY;
}

double ApplicationPopupHelper::lastSeen(Text key)
{
    double stored = HostCookieManager::getAppCookie()->read(key, kNever).toNumber();
    return stored == kNever && _seen && _seen->has(key) ? _seen->get(key) : stored;
}

void ApplicationPopupHelper::markSeen(Text key)
{
    // Written to both stores, since lastSeen() turns to the map only if the cookie yields -1.
    double now = GameClock::instance->nowTime();
    HostCookieManager::getAppCookie()->write(key, now);
    if (!_seen)
        _seen = make<Map<Text, double>>();
    _seen->set(key, now);
}

bool ApplicationPopupHelper::isScheduledForNow(Ref<ApplicationPopupDynamicAsset> popup)
{
    using Scheduling = ApplicationPopupScheduling;
    // A popup that was never seen has -1, which is earlier than any current time, so the first
    // three schedules need no special case for it. The comparisons are strict: exactly 24 hours
    // after the last time, a daily popup isn't due yet.
    double seen = lastSeen(keyOf(popup)), now = GameClock::instance->nowTime();
    auto scheduling = popup->scheduling;
    if (scheduling == Scheduling::Daily)
        return now - TimeSpan::MILLISECONDS_IN_DAY > seen;
    if (scheduling == Scheduling::Weekly)
        return now - TimeSpan::MILLISECONDS_IN_WEEK > seen;
    if (scheduling == Scheduling::Monthly)
        return monthBefore(now) > seen;
    return scheduling == Scheduling::EveryTime || (scheduling == Scheduling::OneTime && seen == kNever);
}

Ref<List<Ref<ApplicationPopupDynamicAsset>>> ApplicationPopupHelper::getPopupsToShow(Ref<ApplicationPopupEvent> event)
{
    auto due = make<List<Ref<ApplicationPopupDynamicAsset>>>();
    // The first due popup sets the priority for the rest, so the order of this list matters. With
    // 5.7, 5.2 and 4.9, all due, the first two are returned, because both round down to 5.
    for (auto popup : DynamicAssetsPm::instance->getApplicationPopups(event))
        if (isScheduledForNow(popup)
            && (due->isEmpty() || std::floor(popup->priority) == std::floor(due->first()->priority)))
            due->push(popup);
    return due;
}

Ref<TaskSequence> ApplicationPopupHelper::getPopupDisplaySequence(Ref<ApplicationPopupEvent> event)
{
    auto tasks = make<TaskSequence>();
    tasks->setSkipsFailures(true);
    for (auto asset : getPopupsToShow(event)) {
        auto popup = make<DynamicAssetPopup>(asset);
        // A popup whose package can't be loaded completes, too, but must not be marked as seen.
        Function<void()> mark{popup, [key = keyOf(asset)] { markSeen(key); }};
        // The mark is attached only once the popup has initialized, and runs when it completes.
        popup->getInitSignal()->addOnce(popup, [popup, mark] { popup->getCompleteSignal()->addOnce(mark); });
        tasks->appendTask(popup);
    }
    // An aspect can put another sequence in place of this one. A null answer keeps the original.
    auto replaced = notifyAspect<"ApplicationPopupHelper.getPopupDisplaySequence", Ref<TaskSequence>>(
        named("event", event, "tasks", tasks));
    return replaced && *replaced ? *replaced : tasks;
}

Ref<ITask> ApplicationPopupHelper::getPopupDisplaySequenceForFirstAvailableEvent(
    Ref<List<Ref<ApplicationPopupEvent>>> events)
{
    // The first event with a due popup wins, and later events aren't looked at. If there is none,
    // the caller still gets a task that it can run.
    for (auto event : events)
        if (!getPopupsToShow(event)->isEmpty())
            return getPopupDisplaySequence(event);
    return make<NoOpTask>();
}
