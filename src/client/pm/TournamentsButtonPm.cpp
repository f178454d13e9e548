/*
 * Limits how often the hint appears. The login sets the interval and reads the time of the last
 * hint from the app cookie, and onHintShown() renews that time in memory and in the cookie.
 */
#include "pm/TournamentsButtonPm.h"

#include "GameClock.h"
#include "common/persistent/HostCookieManager.h"
#include "data/app/ApplicationLoginResponse.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"

void TournamentsButtonPm::onApplicationLoginResponse(Ref<ApplicationLoginResponseMessage> message)
{
    auto part = message->response()->appLoginTournamentData;
    if (!part)
        return;
    hintDisplayDelayInSecs = part->hintDisplayDelayInSecs;
    hintMinDisplayIntervalInMins = part->hintMinDisplayIntervalInMins;
    lastDisplayedTime = HostCookieManager::getAppCookie()->read(TOURNAMENT_HINT_DISPLAYED_TIME, NaN).toNumber();
}

void TournamentsButtonPm::showHintIfDue()
{
    // Minutes become milliseconds, so 30 give 1,800,000. If the last time is NaN, the comparison
    // is false and the hint is due.
    bool isTooSoon = GameClock::instance->nowTime() - lastDisplayedTime < hintMinDisplayIntervalInMins * 60'000.;
    if (!isTooSoon)
        _showHint->dispatch();
}

void TournamentsButtonPm::onHintShown()
{
    lastDisplayedTime = GameClock::instance->nowTime();
    HostCookieManager::getAppCookie()->write(TOURNAMENT_HINT_DISPLAYED_TIME, lastDisplayedTime);
}
