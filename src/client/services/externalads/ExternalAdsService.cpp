#include "services/externalads/ExternalAdsService.h"

#include "common/tasks/NoOpTask.h"
#include "common/utils/TimeoutHelper.h"
#include "data/dynamiccontent/DynamicAssetKinds.h"
#include "data/dynamiccontent/DynamicAssetType.h"
#include "platform/log/Log.h"
#include "pm/DynamicAssetsPm.h"
#include "rpc/OrvixRPC.h"
#include "services/adverts/AdvertsService.h"
#include "services/appsFlyer/AppsFlyerService.h"
#include "services/externalads/InterstitialPlacement.h"
#include "services/externalads/InterstitialTasks.h"
#include "services/supersonic/SupersonicService.h"

static constinit Log logger(MobileExternalAdsService::record);

// In milliseconds.
constexpr int kBeforeInterstitial = 300;

// Null where they are not installed.
static Ref<MobileAdvertsService> firstNetwork() { return as<MobileAdvertsService>(AdvertsService::instance); }
static Ref<MobileSupersonicService> secondNetwork() { return as<MobileSupersonicService>(SupersonicService::instance); }

Ref<InterstitialPlacement> InterstitialPlacement::fromString(Text name)
{
    for (auto& placement : {DefaultInterstitial, LoginToAppInterstitial, LoginToRoomInterstitial,
             CollectPeriodicBonusInterstitial, BackToLobbyInterstitial})
        if (placement->name() == name)
            return placement;
    throw Error("Unknown SupersonicPlacement " + name);
}

// ---- The services ----

DummyExternalAdsService::DummyExternalAdsService() { AdvertsService::instance = make<DummyAdvertsService>(); }

Ref<ITask> DummyExternalAdsService::getShowInterstitialTask(Ref<InterstitialEvent>) { return make<NoOpTask>(); }

void MobileExternalAdsService::initAdMob()
{
    AdvertsService::instance = make<MobileAdvertsService>();
    AdvertsService::instance->init();
}

void MobileExternalAdsService::initIronSource() { SupersonicService::instance = make<MobileSupersonicService>(); }

Ref<ISupersonicService> MobileExternalAdsService::mobileSupersonicService() const
{
    return SupersonicService::instance;
}

void MobileExternalAdsService::showRewardedVideo(Ref<ProductOffer> productOffer, Ref<PurchaseSession> purchaseSession)
{
    if (auto network = firstNetwork())
        network->showRewardedVideo(productOffer, purchaseSession);
    else if (SupersonicService::instance)
        SupersonicService::instance->showRewardedVideo(productOffer, purchaseSession);
    else
        logger.error("Admob is not initialized nor Ironsource - can't Show video Ad!");
}

Ref<ITask> MobileExternalAdsService::getShowInterstitialTask(Ref<InterstitialEvent> event)
{
    if (AdvertsService::instance)
        return make<ShowInterstitialTask>(event);
    if (SupersonicService::instance)
        return make<ShowSupersonicInterstitialTask>(event);
    logger.error("Admob is not initialized nor Ironsource - can't Show Interstitial!");
    return make<NoOpTask>();
}

// ---- The tasks ----

InterstitialOpportunityTask::InterstitialOpportunityTask(Ref<InterstitialEvent> event, Ref<AdSource> source)
    : _event(event), _source(source)
{
}

bool InterstitialOpportunityTask::isScheduled() const
{
    for (auto asset : DynamicAssetsPm::instance->getDynamicAssets(DynamicAssetType::Interstitial))
        if (auto permission = as<InterstitialDynamicAsset>(asset); permission && permission->event == _event)
            return true;
    return false;
}

void InterstitialOpportunityTask::executeImpl(Ref<ExecutionContext>)
{
    if (!isScheduled()) {
        logger.debug("Has no dynamicAsset for {0}, ignoring", _event->name());
        dispatchComplete();
    } else if (!startShowing()) {
        end(false, false);
    }
}

void InterstitialOpportunityTask::end(bool wasAvailable, bool wasShown)
{
    logger.debug(
        "logInterstitalEvent. adSource={0}, available={1}, shown={2}", _source->name(), wasAvailable, wasShown);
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
    interstitial->completeSignal->addOnce({this, &ShowInterstitialTask::onEnded});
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
    if (!network || !network->interstitialAvailable()
        || network->isInterstitialPlacementCapped(_event->supersonicPlacement()))
        return false;
    TimeoutHelper::invokeLater({this, &ShowSupersonicInterstitialTask::show}, kBeforeInterstitial);
    return true;
}

void ShowSupersonicInterstitialTask::show()
{
    secondNetwork()->userEndedinterstitialFlow->addOnce({this, &ShowSupersonicInterstitialTask::onEnded});
    secondNetwork()->showInterstitial(_event->supersonicPlacement());
}
