/*
 * Keeps a stock of preloaded videos and one of interstitials, and hands them out when the game
 * wants to show one. init starts the network once and begins a chain of passes, in which topUp
 * replaces failed, finished and old tasks. Videos leave their stock when they are requested, while
 * interstitials are only looked up and remain until a pass removes them. Before most steps a hook
 * is notified, which can take over the step.
 */
#include "services/adverts/MobileAdvertsService.h"

#include "ApplicationRestartHelper.h"
#include "Platform.h"
#include "com/kelvark/CoreUtils.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/HostVarsManager.h"
#include "common/utils/TimeoutHelper.h"
#include "data/dynamiccontent/PurchaseSession.h"
#include "data/shop/ProductOffer.h"
#include "platform/extensions/Adverts.h"
#include "platform/log/Log.h"
#include "services/adverts/ClaimAdRewardTask.h"
#include "services/device/NexesManager.h"

static constinit Log logger(MobileAdvertsService::record);

constexpr int kBetweenPassesMs = 1000;

void MobileAdvertsService::init()
{
    if (notifyAspect<"MobileAdvertsService.setup">(this))
        return;
    logger.info("Init started");
    if (Platform::current->isEmulatorOrWindows() || NexesManager::instance()->isIgnoreNex(NexName::Adverts))
        return;
    // The flag is set before the result is known, so a failed start isn't repeated by later calls
    // of init.
    if (!std::exchange(_wasStarted, true))
        _isNetworkUp = startNetwork();
    if (!_isNetworkUp)
        return;
    ApplicationRestartHelper::onNextRestart({this, &MobileAdvertsService::onRestart});
    logger.info("About to load video Ads and interstitials");
    // Cancels a pass that an earlier init has left pending, so that only one chain of passes runs.
    TimeoutHelper::clearTimeoutById(_nextPass);
    loadVideoAdsAndInterstitials();
}

// The application loads new adverts after the restart.
void MobileAdvertsService::onRestart()
{
    // The stocks are copied here, but the copies share the task lists, so emptying them empties
    // the originals.
    for (auto& stock : {_videos, _interstitials})
        for (auto task : std::exchange(stock.tasks->items(), {}))
            task->destroy();
}

bool MobileAdvertsService::startNetwork()
{
    try {
        auto& network = SingleAdverts::the();
        if (!network.isSupported())
            return false;
        Text appId = getAdmobAppId();
        network.failed->add([](Text text) { logger.error("error::{0}", text); });
        network.startPlatform("admob", appId);
        logger.info("Adverts version: {0}, platform version: {1}", network.version(), network.platformVersion());
        return true;
    } catch (const Error& error) {
        logger.error("Failed to init MobileAdvertsService: {0}", error.stackText());
        return false;
    }
}

Text MobileAdvertsService::getAdmobAppId()
{
    if (auto replaced = notifyAspect<"MobileAdvertsService.getAdmobAppId", Text>(this))
        return *replaced;
    return HostVarsManager::getAdmobAppId();
}

void MobileAdvertsService::loadVideoAdsAndInterstitials()
{
    if (notifyAspect<"MobileAdvertsService.loadVideoAdsAndInterstitials">(this))
        return;
    try {
        loadVideoAds();
        loadInterstitials();
    } catch (const Error& error) {
        logger.error("loadVideoAdsAndInterstitials error:{0}", error.stackText());
    }
    // Scheduled even after an error, since otherwise one failed pass would end the preloading.
    _nextPass =
        TimeoutHelper::invokeLater({this, &MobileAdvertsService::loadVideoAdsAndInterstitials}, kBetweenPassesMs);
}

void MobileAdvertsService::takeOut(Stock& stock, const Ref<AdvertTask>& task)
{
    if (stock.tasks->remove(task) && &stock == &_videos)
        logger.info("Removed videoAd from list. id={0}", task->id);
}

template <class Task> void MobileAdvertsService::topUp(Stock& stock, int count)
{
    int now = CoreUtils::getTimer2();
    for (auto task : stock.tasks->copy()) {
        if (task->canShowVideo())
            continue;
        takeOut(stock, task);
        // The pause counts from this pass, not from the failure. With a wait of 30,000 ms, a pass
        // at 10,000 ms blocks loading up to and including 40,000 ms.
        if (task->waitTimeBeforeNextPreload > 0)
            stock.pausedUntil = now + task->waitTimeBeforeNextPreload;
        task->destroy();
    }
    while (stock.tasks->size() < count && now > stock.pausedUntil) {
        auto task = make<Task>(++_lastId);
        // If this fails at once, the task still goes into the stock. That ends the loop, and the
        // next pass reads its wait time.
        task->load();
        stock.tasks->push(task);
    }
}

void MobileAdvertsService::loadVideoAds()
{
    if (!notifyAspect<"MobileAdvertsService.loadVideoAds">(this))
        topUp<RewardedVideoAdTask>(_videos, preloadedVideoAdsCount);
}

void MobileAdvertsService::loadInterstitials()
{
    if (!notifyAspect<"MobileAdvertsService.loadInterstitials">(this))
        topUp<InterstitialTask>(_interstitials, preloadedInterstitialCount);
}

// New tasks are pushed at the end, so the oldest suitable one is found first.
static Ref<AdvertTask> firstToShow(const Ref<List<Ref<AdvertTask>>>& tasks, bool mustBeLoaded)
{
    for (auto task : tasks)
        if (task->canShowVideo() && (task->loaded() || !mustBeLoaded))
            return task;
    return nullptr;
}

Ref<InterstitialTask> MobileAdvertsService::getLoadedInterstitial()
{
    if (auto replaced = notifyAspect<"MobileAdvertsService.getLoadedInterstitial", Ref<InterstitialTask>>(this))
        return *replaced;
    return as<InterstitialTask>(firstToShow(_interstitials.tasks, true));
}

void MobileAdvertsService::showRewardedVideo(Ref<ProductOffer> productOffer, Ref<PurchaseSession> purchaseSession)
{
    if (notifyAspect<"MobileAdvertsService.showRewardedVideo">(this, productOffer, purchaseSession))
        return;
    auto task = firstToShow(_videos.tasks, true);
    // Without a loaded video, one that is still loading is taken, because it has a head start over
    // a new task.
    if (!task)
        task = firstToShow(_videos.tasks, false);
    if (!task)
        task = make<RewardedVideoAdTask>(++_lastId);
    // Must leave the stock before it is shown. Otherwise onRestart or a pass could destroy it, or
    // a second request could get the same task.
    takeOut(_videos, task);
    as<RewardedVideoAdTask>(task)->showOnProcessPurchase(productOffer, purchaseSession);
}
