/*
 * Runs one opportunity for a full-screen advert as a task. executeImpl first looks for a scheduled
 * asset for the event, then lets the subclass try its network through startShowing. True means
 * that onEnded is called once the advert has ended; false means that nothing was started, and the
 * task is reported and completed at once. So startShowing must return true only if onEnded is
 * going to be called, or the task would not end.
 */
#include "services/externalads/InterstitialTasks.h"

#include "common/utils/TimeoutHelper.h"
#include "data/dynamiccontent/DynamicAssetKinds.h"
#include "data/dynamiccontent/DynamicAssetType.h"
#include "platform/log/Log.h"
#include "pm/DynamicAssetsPm.h"
#include "rpc/OrvixRPC.h"
#include "services/adverts/AdvertsService.h"
#include "services/adverts/MobileAdvertsService.h"
#include "services/appsFlyer/AppsFlyerService.h"
#include "services/supersonic/MobileSupersonicService.h"
#include "services/supersonic/SupersonicService.h"

static constinit Log logger(InterstitialOpportunityTask::record);

// The delay before the advert appears.
constexpr int kBeforeInterstitialMs = 300;

// These functions return null if the network was not started.
static Ref<MobileAdvertsService> firstNetwork() { return as<MobileAdvertsService>(AdvertsService::instance); }
static Ref<MobileSupersonicService> secondNetwork() { return as<MobileSupersonicService>(SupersonicService::instance); }

InterstitialOpportunityTask::InterstitialOpportunityTask(Ref<InterstitialEvent> event, Ref<AdSource> source)
    : _event(event), _source(source)
{
}

bool InterstitialOpportunityTask::isScheduled() const
{
    // An asset that isn't an InterstitialDynamicAsset gives null in the cast and is skipped.
    for (auto asset : DynamicAssetsPm::instance->getDynamicAssets(DynamicAssetType::Interstitial))
        if (auto permission = as<InterstitialDynamicAsset>(asset); permission && permission->event == _event)
            return true;
    return false;
}

void InterstitialOpportunityTask::executeImpl(Ref<ExecutionContext>)
{
    if (!isScheduled()) {
        logger.debug("Has no dynamicAsset for {0}, ignoring", _event->name());
        // No advert was due, so the task completes without a report to the server.
        dispatchComplete();
    } else if (!startShowing()) {
        end(false, false);
    }
}

void InterstitialOpportunityTask::end(bool wasAvailable, bool wasShown)
{
    logger.debug(
        "logInterstitalEvent. adSource={0}, available={1}, shown={2}", _source->name(), wasAvailable, wasShown);
    // The watched event needs a shown advert and an existing service, while the report below goes
    // out in either case.
    if (wasShown && AppsFlyerService::instance)
        AppsFlyerService::instance->sendInterstitialWatchedEvent();
    auto report = make<ReportInterstitialActivityRequest>(_source, wasAvailable, wasShown);
    make<OrvixRPC>("adRewardFacade", "reportInterstitialActivity", report)->ignoreErrors()->call();
    dispatchComplete();
}

ShowInterstitialTask::ShowInterstitialTask(Ref<InterstitialEvent> event)
    : InterstitialOpportunityTask(event, AdSource::AdMob)
{
}

bool ShowInterstitialTask::startShowing()
{
    auto interstitial = firstNetwork() ? firstNetwork()->getLoadedInterstitial() : nullptr;
    if (!interstitial)
        return false;
    // Added before show, so that the end of the advert can't be missed.
    interstitial->completeSignal->addOnce(this, &ShowInterstitialTask::onEnded);
    interstitial->show();
    return true;
}

ShowSupersonicInterstitialTask::ShowSupersonicInterstitialTask(Ref<InterstitialEvent> event)
    : InterstitialOpportunityTask(event, AdSource::Supersonic)
{
}

bool ShowSupersonicInterstitialTask::startShowing()
{
    auto network = secondNetwork();
    // Tested from left to right, so the network is asked only if it exists. Any of the three
    // reasons is reported as an unavailable advert.
    if (!network || !network->interstitialAvailable()
        || network->isInterstitialPlacementCapped(_event->supersonicPlacement()))
        return false;
    // The task counts as started from here on, although show runs only 300 ms later.
    TimeoutHelper::invokeLater({this, &ShowSupersonicInterstitialTask::show}, kBeforeInterstitialMs);
    return true;
}

void ShowSupersonicInterstitialTask::show()
{
    secondNetwork()->userEndedinterstitialFlow->addOnce(this, &ShowSupersonicInterstitialTask::onEnded);
    secondNetwork()->showInterstitial(_event->supersonicPlacement());
}
