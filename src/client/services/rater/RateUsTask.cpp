/*
 * Decides when to ask for a rating and handles the answer. getTask and executeImpl both use
 * schedule, so a player who has agreed once is asked at the other interval from then on. The task
 * completes after either answer.
 */
#include "services/rater/RateUsTask.h"

#include "Platform.h"
#include "common/persistent/HostCookieManager.h"
#include "common/utils/HostVarsManager.h"
#include "pm/ClientActivityPm.h"
#include "services/ClientActivity.h"
#include "services/IntervalConfigHelper.h"
#include "services/rater/AppRaterService.h"
#include "services/rater/RateUsPopup.h"

constexpr auto kLastDisplay = "RateUsTask.lastDisplayDate", kRateClicked = "RateUsTask.rateClicked";

static bool hasRated() { return HostCookieManager::getAppCookie()->read(kRateClicked, false).toBoolean(); }

static Text schedule()
{
    return hasRated() ? "client.rateUsConfig.displayIntervalAfterRate" : "client.rateUsConfig.displayInterval";
}

Ref<RateUsTask> RateUsTask::getTask()
{
    // The host variable skips all other conditions, including the platform and the minimum level.
    bool isDue = HostVarsManager::getBoolean("showRateUs")
        || (!Platform::current->isCanvas() && !IntervalConfigHelper::isPlayerBelow("client.rateUsConfig.minLevel")
            && IntervalConfigHelper::isDue(schedule(), kLastDisplay));
    return isDue ? make<RateUsTask>() : nullptr;
}

void RateUsTask::executeImpl(Ref<ExecutionContext>)
{
    // Noted before the popup opens, so the display counts even if the player never answers.
    IntervalConfigHelper::noteDisplay(kLastDisplay);
    IntervalConfigHelper::advanceCookieIntervals(schedule());
    auto popup = make<RateUsPopup>();
    popup->getCompleteSignal()->addOnce(this, &RateUsTask::onAnswered, popup);
    popup->show();
}

void RateUsTask::onAnswered(Ref<RateUsPopup> popup)
{
    // Logged before the cookie is written, so the second value tells whether the player had agreed
    // on an earlier occasion.
    ClientActivityPm::staticLogClientActivity(
        make<ClientActivity>("RateUsTask")->logBoolean(popup->rateClicked())->logBoolean(hasRated()));
    if (popup->rateClicked()) {
        HostCookieManager::getAppCookie()->write(kRateClicked, true);
        // An error in the store must not stop this task.
        turn([] { AppRaterService::instance->rateUs(); });
    }
    dispatchComplete();
}
