/*
 * Replaces adverts with nothing: the constructor also sets the shared AdvertsService to a dummy,
 * and the interstitial task is a real task without effect, so callers can run it without a special
 * case.
 */
#include "services/externalads/ExternalAdsService.h"

#include "common/tasks/NoOpTask.h"
#include "data/dynamiccontent/DynamicAssetKinds.h"
#include "services/adverts/AdvertsService.h"
#include "services/externalads/MobileExternalAdsService.h"
#include "services/supersonic/MobileSupersonicService.h"
#include "services/supersonic/SupersonicService.h"

DummyExternalAdsService::DummyExternalAdsService() { AdvertsService::instance = make<DummyAdvertsService>(); }

Ref<ITask> DummyExternalAdsService::getShowInterstitialTask(Ref<InterstitialEvent>) { return make<NoOpTask>(); }
