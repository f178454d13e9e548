/*
 * Works out whether a question is due, from a comma-separated system parameter and two cookie
 * values: how often it was shown and when it was last shown. isDue turns the saved time into whole
 * hours, and isNextIntervalNow compares them with the interval that the counter selects. A caller
 * that shows the question has to call both noteDisplay and advanceCookieIntervals, because neither
 * calls the other.
 */
#include "services/IntervalConfigHelper.h"

#include "GameClock.h"
#include "common/persistent/HostCookieManager.h"
#include "common/utils/TimeSpan.h"
#include "platform/log/Log.h"
#include "pm/UserPm.h"
#include "ui/application/ApplicationPm.h"

static Text systemParameter(const Text& name)
{
    return ApplicationPm::instance ? ApplicationPm::instance->getSystemParameter(name).orEmpty() : "";
}

static Text showingsKey(const Text& parameter) { return parameter + ".showings"; }
static int showingsOf(const Text& parameter)
{
    return HostCookieManager::getAppCookie()->read(showingsKey(parameter), 0).toInt();
}

bool IntervalConfigHelper::isNextIntervalNow(Text parameter, int hoursPassed)
{
    auto intervals = systemParameter(parameter).split(",");
    if (intervals.empty())
        return false;
    // With "24,72,168", 0 or 1 showings select 24, 2 select 72, and 3 or more stay at 168. The
    // clamp needs at least one interval.
    int place = std::clamp(showingsOf(parameter) - 1, 0, int(intervals.size()) - 1);
    double hours = leadingNumber(intervals[size_t(place)].view());
    return hours >= 0 && hoursPassed >= hours;
}

void IntervalConfigHelper::advanceCookieIntervals(Text parameter)
{
    HostCookieManager::getAppCookie()->write(showingsKey(parameter), showingsOf(parameter) + 1.);
}

bool IntervalConfigHelper::isDue(Text parameter, Text lastDisplayKey)
{
    double last = HostCookieManager::getAppCookie()->read(lastDisplayKey, 0).toNumber();
    int hours = TimeSpan::fromDates(last, GameClock::availableNow())->totalHours();
    bool isDue = isNextIntervalNow(parameter, hours);
    Log(record).info("lastDisplayDate={0}, hoursPassedSinceLastDisplay={1}, displayNow={2}", last, hours, isDue);
    return isDue;
}

void IntervalConfigHelper::noteDisplay(Text lastDisplayKey)
{
    HostCookieManager::getAppCookie()->write(lastDisplayKey, GameClock::availableNow());
}

bool IntervalConfigHelper::isPlayerBelow(Text minLevelParameter)
{
    return UserPm::instance->levelNumber() < leadingInteger(systemParameter(minLevelParameter).trim().view());
}
