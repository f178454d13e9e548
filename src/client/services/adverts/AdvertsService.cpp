/*
 * Preloads rewarded videos and interstitials and shows them on request. MobileAdvertsService keeps
 * a stock of tasks for each kind, and a pass that schedules itself again removes the tasks that
 * can't be shown and fills the gaps. showRewardedVideo takes a task out of its stock, and from
 * then on the task itself handles the waiting popup, the sounds and the claim. An interstitial
 * stays in its stock until a pass finds it over or too old. init starts the network and the
 * passes.
 */
#include "services/adverts/AdvertsService.h"

#include "ApplicationRestartHelper.h"
#include "Platform.h"
#include "com/kelvark/CoreUtils.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/HostVarsManager.h"
#include "common/utils/TimeoutHelper.h"
#include "data/dynamiccontent/PurchaseSession.h"
#include "data/shop/ProductOffer.h"
#include "gameBase/popups/WaitingPopup.h"
#include "platform/extensions/Adverts.h"
#include "platform/log/Log.h"
#include "services/adverts/RewardedVideoShowing.h"
#include "services/device/NexesManager.h"

static constinit Log logger(MobileAdvertsService::record);

// In milliseconds.
constexpr int kBetweenPasses = 1000, kWaitAfterFailure = 30'000, kLifeOfAnAdvert = 3'600'000, kPlayersPatience = 8000;

// ---- AdvertTask ----

void AdvertTask::load()
{
    // A failed task can't be loaded again, because _isOver stays set. The stock replaces it with a
    // new task.
    if (_advert || _isOver)
        return;
    try {
        _advert = createAdvert();
        _advert->loaded->addOnce({this, &AdvertTask::onLoaded});
        _advert->failed->addOnce({this, &AdvertTask::onFailed});
        _advert->load();
    } catch (const Error& error) {
        // An exception takes the same path as the failed signal, so subclasses handle both in
        // their onFailed.
        onFailed(error.message());
    }
}

void AdvertTask::showAdvert()
{
    try {
        _advert->show();
    } catch (const Error& error) {
        onFailed(error.message());
    }
}

bool AdvertTask::canShowVideo() const
{
    // An advert that is still loading has no age, so it counts as showable however long the
    // loading takes.
    bool isOld = loaded() && CoreUtils::getTimer2() - _loadedAt > kLifeOfAnAdvert;
    return !_isOver && (_isShowing || !isOld);
}

void AdvertTask::onLoaded() { _loadedAt = CoreUtils::getTimer2(); }

void AdvertTask::onFailed(Text reason)
{
    logger.info("Advert {0} has failed: {1}", id, reason);
    _isOver = true;
    waitTimeBeforeNextPreload = kWaitAfterFailure;
}

void AdvertTask::destroy()
{
    _isOver = true;
    endCallbacks(this);
    if (auto advert = std::exchange(_advert, nullptr))
        advert->dispose();
}

// ---- RewardedVideoAdTask ----

Ref<Advert> RewardedVideoAdTask::createAdvert()
{
    return SingleAdverts::the().createVideo(HostVarsManager::getAdmobRewardedVideoAdunitId());
}

void RewardedVideoAdTask::showOnProcessPurchase(Ref<ProductOffer> productOffer, Ref<PurchaseSession> purchaseSession)
{
    // Set first, because onLoaded and onFailed use _showing to tell a video that the player waits
    // for from one that is only preloaded.
    _showing = make<RewardedVideoShowing>(productOffer, purchaseSession);
    // It also keeps a second touch from asking for a second video.
    _waiting = make<WaitingPopup>(kPlayersPatience);
    _waiting->cancelSignal()->addOnce({this, &RewardedVideoAdTask::onTiredOfWaiting});
    ApplicationRestartHelper::onNextRestart({this, &RewardedVideoAdTask::onRestart});
    _waiting->show();

    // No advert sends signals here, so the reward is noted at once and a timer takes the place of
    // the closing.
    if (_showing->isEmulated()) {
        RewardedVideoShowing::pauseSounds();
        onRewarded();
        TimeoutHelper::invokeLater({this, &RewardedVideoAdTask::onClosed}, RewardedVideoShowing::kEmulatedTime);
    } else if (loaded()) {
        play();
    } else {
        // If the task is already loading, this does nothing, and onLoaded starts the video later.
        load();
    }
}

void RewardedVideoAdTask::onLoaded()
{
    AdvertTask::onLoaded();
    if (_showing && !_showing->isEmulated())
        play();
}

void RewardedVideoAdTask::play()
{
    // From here on, onRestart leaves the task alone, so a video on the screen can still end in
    // onClosed and pay.
    _isShowing = true;
    _advert->opened->addOnce({this, [] { RewardedVideoShowing::pauseSounds(); }});
    _advert->rewarded->addOnce({this, &RewardedVideoAdTask::onRewarded});
    _advert->closed->addOnce({this, &RewardedVideoAdTask::onClosed});
    showAdvert();
}

// Only notes the reward. The claim follows in onClosed, once the popup is closed and the sounds
// are back.
void RewardedVideoAdTask::onRewarded() { _showing->rewardOnClose = true; }

void RewardedVideoAdTask::onClosed()
{
    // destroy clears _showing, so this copy has to keep it for the claim.
    auto showing = _showing;
    destroy();
    showing->claimIfRewarded();
}

void RewardedVideoAdTask::onFailed(Text reason)
{
    AdvertTask::onFailed(reason);
    // A preloaded video fails without a message, since nobody waits for it. An emulated showing is
    // closed by its timer.
    if (!_showing || _showing->isEmulated())
        return;
    // Must be read before onClosed, which clears _showing. If the video fails after the reward was
    // earned, the claim is still made and the popup is left out.
    bool isEarned = _showing->rewardOnClose;
    onClosed();
    if (!isEarned)
        make<VideoAdNotAvailablePopup>()->show();
}

// Behind a video that the network has forgotten to close, what was earned is still paid.
void RewardedVideoAdTask::onTiredOfWaiting()
{
    // Cleared first, so that destroy doesn't close the popup that has just been cancelled.
    _waiting = nullptr;
    onClosed();
}

// Nobody waits any longer for one that still loads.
void RewardedVideoAdTask::onRestart()
{
    if (!_isShowing)
        destroy();
}

void RewardedVideoAdTask::destroy()
{
    AdvertTask::destroy();
    // Without a showing, the sounds weren't paused by this task, so destroying a preloaded video
    // doesn't resume them.
    if (std::exchange(_showing, nullptr))
        RewardedVideoShowing::resumeSounds();
    if (auto waiting = std::exchange(_waiting, nullptr))
        waiting->close();
}

// ---- InterstitialTask ----

Ref<Advert> InterstitialTask::createAdvert()
{
    return SingleAdverts::the().createInterstitial(HostVarsManager::getAdmobInterstitialAdunitId());
}

void InterstitialTask::show()
{
    // Must be set before the check below, because end dispatches only if it finds the flag set. A
    // second call while the advert is showing does nothing.
    if (std::exchange(_isShowing, true))
        return;
    if (!loaded() || !canShowVideo())
        return end(false);
    _advert->closed->addOnce({this, &InterstitialTask::end, true});
    showAdvert();
}

void InterstitialTask::onFailed(Text reason)
{
    AdvertTask::onFailed(reason);
    // If the advert fails before show was called, _isShowing is false and no signal is dispatched.
    end(false);
}

void InterstitialTask::end(bool wasShown)
{
    _isOver = true;
    if (std::exchange(_isShowing, false))
        completeSignal->dispatch(wasShown);
}

// ---- MobileAdvertsService ----

void MobileAdvertsService::init()
{
    if (notifyAspect<"MobileAdvertsService.setup">(this))
        return;
    logger.info("Init started");
    if (Platform::current->isEmulatorOrWindows() || NexesManager::instance()->isIgnoreNex(NexName::Adverts))
        return;
    // _wasStarted is set even if the start fails, so the network is started at most once and later
    // calls of init reuse the result.
    if (!std::exchange(_wasStarted, true))
        _isNetworkUp = startNetwork();
    if (!_isNetworkUp)
        return;
    ApplicationRestartHelper::onNextRestart({this, &MobileAdvertsService::onRestart});
    logger.info("About to load video Ads and interstitials");
    // A pass may still be pending from an earlier init. Without this line, two chains of passes
    // would run side by side.
    TimeoutHelper::clearTimeoutById(_nextPass);
    loadVideoAdsAndInterstitials();
}

// The next run loads its own.
void MobileAdvertsService::onRestart()
{
    // The loop runs over copies of the stocks, but their tasks refer to the same lists, so the
    // real stocks are emptied. Their pausedUntil stays as it is.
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
        network.failed->add([](Text text) { logger.error("error::" + text); });
        network.startPlatform("admob", appId);
        logger.info("Adverts version: {0}, platform version: {1}", network.version(), network.platformVersion());
        return true;
    } catch (const Error& error) {
        logger.error("Failed to init MobileAdvertsService: " + error.stackText());
        return false;
    }
}

Text MobileAdvertsService::getAdmobAppId()
{
    if (notifyAspect<"MobileAdvertsService.getAdmobAppId">(this))
        return replacedResult<Text>();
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
        logger.error("loadVideoAdsAndInterstitials error:" + error.stackText());
    }
    // Comes after the catch, so that an error in one pass doesn't prevent the next.
    _nextPass = TimeoutHelper::invokeLater({this, &MobileAdvertsService::loadVideoAdsAndInterstitials}, kBetweenPasses);
}

void MobileAdvertsService::takeOut(Stock& stock, const Ref<AdvertTask>& task)
{
    if (stock.tasks->remove(task) && &stock == &_videos)
        logger.info("Removed videoAd from list. id={0}", task->id);
}

template <class Task> void MobileAdvertsService::topUp(Stock& stock, int count)
{
    int now = CoreUtils::getTimer2();
    // Runs over a copy, because takeOut changes the list.
    for (auto task : stock.tasks->copy()) {
        if (task->canShowVideo())
            continue;
        takeOut(stock, task);
        if (task->waitTimeBeforeNextPreload > 0)
            stock.pausedUntil = now + task->waitTimeBeforeNextPreload;
        task->destroy();
    }
    // If a pass at 50,000 ms finds a failed task with a wait of 30,000 ms, nothing is loaded until
    // a pass after 80,000 ms. A task that fails inside load is still pushed, so the loop ends, and
    // the next pass removes it and starts the pause.
    while (stock.tasks->size() < count && now > stock.pausedUntil) {
        auto task = make<Task>(++_lastId);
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

static Ref<AdvertTask> firstToShow(const Ref<List<Ref<AdvertTask>>>& tasks, bool mustBeLoaded)
{
    for (auto task : tasks)
        if (task->canShowVideo() && (task->loaded() || !mustBeLoaded))
            return task;
    return nullptr;
}

Ref<InterstitialTask> MobileAdvertsService::getLoadedInterstitial()
{
    if (notifyAspect<"MobileAdvertsService.getLoadedInterstitial">(this))
        return replacedResult<Ref<InterstitialTask>>();
    return as<InterstitialTask>(firstToShow(_interstitials.tasks, true));
}

void MobileAdvertsService::showRewardedVideo(Ref<ProductOffer> productOffer, Ref<PurchaseSession> purchaseSession)
{
    if (notifyAspect<"MobileAdvertsService.showRewardedVideo">(this, productOffer, purchaseSession))
        return;
    // Prefers a video that can start at once, then one that is already loading. Only if there is
    // neither is a new one made.
    auto task = firstToShow(_videos.tasks, true);
    if (!task)
        task = firstToShow(_videos.tasks, false);
    if (!task)
        task = make<RewardedVideoAdTask>(++_lastId);
    // Outside the stock, the task can't be given to a second purchase, and a later pass can load a
    // replacement.
    takeOut(_videos, task);
    as<RewardedVideoAdTask>(task)->showOnProcessPurchase(productOffer, purchaseSession);
}
