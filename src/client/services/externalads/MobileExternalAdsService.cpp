/*
 * Starts the advert networks and picks one for each request to show an advert. The two init
 * functions fill AdvertsService::instance and SupersonicService::instance, and the choice rests on
 * which of these is set, so one of them has to run before an advert is requested. AdMob comes
 * first in both request functions, even if both networks were started.
 */
#include "services/externalads/MobileExternalAdsService.h"

#include "common/tasks/NoOpTask.h"
#include "data/dynamiccontent/DynamicAssetKinds.h"
#include "platform/log/Log.h"
#include "services/adverts/AdvertsService.h"
#include "services/adverts/MobileAdvertsService.h"
#include "services/externalads/InterstitialTasks.h"
#include "services/supersonic/MobileSupersonicService.h"
#include "services/supersonic/SupersonicService.h"

static constinit Log logger(MobileExternalAdsService::record);

// Returns null if the network was not started.
static Ref<MobileAdvertsService> firstNetwork() { return as<MobileAdvertsService>(AdvertsService::instance); }

void MobileExternalAdsService::initAdMob()
{
    // Set before init() runs, so that code called from there can already find the service.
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
    // A task that does nothing, rather than null, lets the caller run the result without a check.
    return make<NoOpTask>();
}
