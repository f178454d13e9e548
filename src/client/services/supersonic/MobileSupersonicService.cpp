/*
 * Shows rewarded videos and interstitials through the advert network, or imitates them with timers
 * on emulators and Windows. The constructor runs init, which registers the listeners and starts
 * the network, and from then on the network's events drive the handlers. A rewarded video is kept
 * in _showing from the request to the close event, where a reward marked in between is claimed.
 * The end of an interstitial goes through endInterstitial, which reports the outcome and loads the
 * next one. Each event handler first asks an aspect hook, and skips its own work if the hook
 * answers true.
 */
#include "services/supersonic/MobileSupersonicService.h"

#include "OrvixEnvironment.h"
#include "Platform.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/HostVarsManager.h"
#include "common/utils/TimeoutHelper.h"
#include "platform/extensions/Adverts.h"
#include "platform/log/Log.h"
#include "pm/UserPm.h"
#include "rpc/serialization/JSONObject.h"
#include "services/adverts/ClaimAdRewardTask.h"
#include "services/adverts/RewardedVideoShowing.h"
#include "services/externalads/InterstitialPlacement.h"
#include "services/externalads/InterstitialTasks.h"

// constinit has the logger initialised at compile time, so it is ready before constructors of
// static objects run.
static constinit Log logger(MobileSupersonicService::record);

// The delay before the first full-screen advert.
constexpr int kBeforeFirstInterstitialMs = 2000;

static bool isPretended() { return Platform::current->isEmulatorOrWindows(); }
static bool areVideosSwitchedOff() { return HostVarsManager::getBoolean("videoAdsUnavailable"); }

// Returns an empty text if the event doesn't contain the value.
static Text valueIn(const Text& data, const char* key)
{
    // Null data and text that can't be parsed give an empty text too. The simulated adverts rely
    // on this, because they call the handlers with null.
    try {
        return data ? JSONObject::fromString(data)->getString(key, "") : "";
    } catch (const Error&) {
        return "";
    }
}

// With the code "5" and the description "No fill", this gives "Error code: 5 ; Description: No
// fill". Missing values leave their places empty.
static Text failureIn(const Text& data)
{
    return "Error code: " + valueIn(data, "error_code") + " ; Description: " + valueIn(data, "error_description");
}

// ---- The start ----

MobileSupersonicService::MobileSupersonicService() { init(); }

void MobileSupersonicService::init()
{
    if (notifyAspect<"MobileSupersonicService.init">(arrayOf(Ref(this))))
        return;
    logger.info("init:: begin");
    // On an emulator no listener is registered, so no event would ever set this flag. Elsewhere it
    // stays false until the network reports that it has videos.
    _videosAvailable = Platform::current->isEmulator() && !areVideosSwitchedOff();
    if (isPretended())
        return;
    if (Platform::current->isIOS() && OrvixEnvironment::isNotInProduction())
        return logger.info("iOS not in Production - IronSource is Disabled");
    // An error must not leave the constructor. The service then exists without a started network.
    try {
        startNetwork();
    } catch (const Error& error) {
        logger.error("init error= {0}", error.message());
    }
}

void MobileSupersonicService::startNetwork()
{
    auto& network = AdvertNetwork::the();
    if (!network.isSupported())
        throw Error(Text("the video network is ") + kNotAvailable);
    // The player must be loaded before the service is created, because the id is read here.
    Text userId = Text::of(UserPm::instance->user->id);
    network.setUserId(userId);
    network.setDynamicUserId(userId);
    // The listeners come before the start, so that events sent during the start aren't missed.
    listen();
    logger.info("Starting the video network");
    network.startWithKey(HostVarsManager::getSupersonicAppKey());
    // Here a true answer from the hook makes the step run, whereas elsewhere it replaces the
    // normal work.
    if (notifyAspect<"MobileSupersonicService.validateIntegration">(this))
        network.validateIntegration();
    // Only the first load is timed. Later ones follow the end of an interstitial.
    TimeoutHelper::invokeLater({this, &MobileSupersonicService::loadInterstitial}, kBeforeFirstInterstitialMs);
    notifyAspect<"MobileSupersonicService.init.after">(this);
}

void MobileSupersonicService::listen()
{
    using Self = MobileSupersonicService;
    auto& network = AdvertNetwork::the();
    network.videoOpened->add(this, &Self::onVideoOpened);
    network.videoClosed->add(this, &Self::onMobileVideoClosed);
    network.videoAvailabilityChanged->add(this, &Self::onVideoAvailabilityChanged);
    network.videoRewarded->add(this, &Self::onVideoAdRewarded);
    network.videoFailed->add(this, &Self::onVideoFailed);
    network.interstitialLoadFailed->add(this, &Self::onInterstitialLoadFailed);
    network.interstitialOpened->add(this, &Self::onInterstitialOpen);
    network.interstitialClosed->add(this, &Self::onInterstitialClose);
    network.interstitialFailed->add(this, &Self::onInterstitialShowFailed);

    // Registers events that need nothing but a log line. The handler's name completes the hook's
    // name, so "onVideoStarted" is announced as "MobileSupersonicService.onVideoStarted". The
    // inner function captures its texts by value, because it runs long after listen has returned.
    auto onlyLog = [this](const Ref<Signal<Text>>& event, Text handler, Text line) {
        event->add(this, [this, handler, line](Text data) {
            if (!notifyAspect(hookFor<"MobileSupersonicService.">(handler), this, data))
                logger.info("{0}", line);
        });
    };
    onlyLog(network.videoStarted, "onVideoStarted", "RV Ad Started");
    onlyLog(network.videoEnded, "onVideoEnded", "RV Ad Ended");
    onlyLog(network.interstitialReady, "onInterstitialReady", "onInterstitialReady");
    onlyLog(network.interstitialShown, "onInterstitialShowSuccess", "onInterstitialShowSuccess");
    onlyLog(network.interstitialClicked, "onInterstitialClick", "onInterstitialClick");
}

// ---- Videos ----

double MobileSupersonicService::productOfferId() const { return _showing ? _showing->productOfferId : -1; }
bool MobileSupersonicService::rewardOnClose() const { return _showing && _showing->rewardOnClose; }

void MobileSupersonicService::onVideoAvailabilityChanged(Text data)
{
    if (notifyAspect<"MobileSupersonicService.onVideoAvailabilityChanged">(this, data))
        return;
    logger.info("onRVAvailabilityChange. message={0}", data);
    // The event carries its state as text, and anything other than "true" counts as unavailable.
    onVideosAvailabilityChange(data == "true");
}

void MobileSupersonicService::onVideosAvailabilityChange(bool videosAvailableNow)
{
    logger.info(videosAvailableNow ? "onRVAvailabilityChange: Ads are Available"
                                   : "onRVAvailabilityChange: Ads are NOT Available");
    // The switch is read when the state changes. Turning it on later has no effect on this flag
    // until the next change.
    _videosAvailable = videosAvailableNow && !areVideosSwitchedOff();
}

void MobileSupersonicService::showRewardedVideo(Ref<ProductOffer> productOffer, Ref<PurchaseSession> purchaseSession)
{
    logger.info("showRewardedVideo:: videosAvailable={0}", _videosAvailable);
    try {
        // The second setting forces the popup even if videos are available. Neither case touches
        // _showing.
        if (!_videosAvailable || HostVarsManager::getBoolean("showVideoAdsUnavailablePopup"))
            return make<VideoAdNotAvailablePopup>()->show();
        // This must be set before the video starts, because the handlers for opening, reward and
        // closing work on it.
        _showing = make<RewardedVideoShowing>(productOffer, purchaseSession);
        if (!_showing->isEmulated())
            return AdvertNetwork::the().showVideo();
        // Simulates a video with the same handlers as a real one. The reward has to come before
        // the closing, which takes _showing away and claims only what has been marked by then.
        onVideoOpened(nullptr);
        TimeoutHelper::invokeLater({this,
                                       [this] {
                                           onVideoAdRewarded(nullptr);
                                           onMobileVideoClosed(nullptr);
                                       }},
            RewardedVideoShowing::kEmulatedVideoMs);
    } catch (const Error& error) {
        logger.error("showRewardedVideo error= {0}", error.message());
    }
}

void MobileSupersonicService::onVideoOpened(Text data)
{
    if (notifyAspect<"MobileSupersonicService.onVideoOpened">(this, data))
        return;
    logger.info("RV Ad Opened");
    // If there was a reward before this, it belongs to the previous video.
    if (_showing)
        _showing->rewardOnClose = false;
    RewardedVideoShowing::pauseSounds();
}

void MobileSupersonicService::onVideoAdRewarded(Text data)
{
    if (notifyAspect<"MobileSupersonicService.onVideoAdRewarded">(this, data))
        return;
    logger.info("RV Ad Rewarded. placement {0} {1}, reward {2} {3}", valueIn(data, "placement_id"),
        valueIn(data, "placement_name"), valueIn(data, "placement_reward_name"),
        valueIn(data, "placement_reward_amount"));
    // The reward is only marked here and claimed when the video closes. An event without a
    // requested video changes nothing.
    if (_showing)
        _showing->rewardOnClose = true;
}

void MobileSupersonicService::onMobileVideoClosed(Text data)
{
    if (notifyAspect<"MobileSupersonicService.onMobileVideoClosed">(this, data))
        return;
    logger.info("RV Ad Closed");
    RewardedVideoShowing::resumeSounds();
    // Emptying _showing before the claim means that a repeated close event finds null and can't
    // claim twice. The local reference keeps the object alive meanwhile. The hook is notified only
    // if claimIfRewarded returns true.
    if (auto showing = std::exchange(_showing, nullptr); showing && showing->claimIfRewarded())
        notifyAspect<"MobileSupersonicService.onMobileVideoClosed.after">(this, data);
}

void MobileSupersonicService::onVideoFailed(Text data)
{
    if (notifyAspect<"MobileSupersonicService.onVideoFailed">(this, data))
        return;
    logger.error("onVideoFailed. {0}", failureIn(data));
    // The video can have been open, and the network doesn't always report that it was closed.
    RewardedVideoShowing::resumeSounds();
}

// ---- Interstitials ----

Ref<ITask> MobileSupersonicService::getShowInterstitialTask(Ref<InterstitialEvent> event)
{
    return make<ShowSupersonicInterstitialTask>(event);
}

bool MobileSupersonicService::interstitialAvailable() const
{
    // The network isn't started on simulated platforms, so it isn't asked there.
    return isPretended() || AdvertNetwork::the().isInterstitialReady();
}

bool MobileSupersonicService::isInterstitialPlacementCapped(Ref<InterstitialPlacement> placement) const
{
    if (isPretended())
        return false;
    // Needs a placement, whereas showInterstitial also accepts null.
    bool isCapped = AdvertNetwork::the().isCapped(placement->name());
    logger.info("Intertitial Placement capped for placement: {0} is={1}", placement->name(), isCapped);
    return isCapped;
}

void MobileSupersonicService::loadInterstitial()
{
    // Simulated adverts end in endInterstitial as well, which calls this method, so the check is
    // needed here too.
    if (isPretended())
        return;
    logger.info("loadInterstitial. is intertitial ready now = {0}", interstitialAvailable());
    AdvertNetwork::the().loadInterstitial();
}

void MobileSupersonicService::showInterstitial(Ref<InterstitialPlacement> placement)
{
    logger.info("showInterstitial!");
    // The simulated advert closes after the same time as a simulated video, and listeners are told
    // that it was shown.
    if (isPretended()) {
        onInterstitialOpen(nullptr);
        TimeoutHelper::invokeLater(
            {this, &MobileSupersonicService::onInterstitialClose, Text()}, RewardedVideoShowing::kEmulatedVideoMs);
        return;
    }
    Text name = placement ? placement->name() : Text();
    logger.info("Calling Interstitial with placementName: {0}", name);
    try {
        AdvertNetwork::the().showInterstitial(name);
    } catch (const Error& error) {
        logger.error("showInterstitial error= {0}", error.message());
        // Listeners waiting for the end of the flow also hear of a call that threw, with false.
        endInterstitial(false);
    }
}

void MobileSupersonicService::onInterstitialOpen(Text data)
{
    if (!notifyAspect<"MobileSupersonicService.onInterstitialOpen">(this, data))
        logger.info("onInterstitialOpen");
}

void MobileSupersonicService::onInterstitialLoadFailed(Text data)
{
    // A failed load isn't the end of a show, so userEndedinterstitialFlow stays silent.
    if (!notifyAspect<"MobileSupersonicService.onInterstitialLoadFailed">(this, data))
        logger.error("onInterstitialLoadFailed. {0}", failureIn(data));
}

void MobileSupersonicService::onInterstitialClose(Text data)
{
    // A hook that answers true also suppresses the report to the listeners and the next load, so
    // it has to take care of both.
    if (notifyAspect<"MobileSupersonicService.onInterstitialClose">(this, data))
        return;
    logger.info("onInterstitialClose");
    endInterstitial(true);
}

void MobileSupersonicService::onInterstitialShowFailed(Text data)
{
    if (notifyAspect<"MobileSupersonicService.onInterstitialShowFailed">(this, data))
        return;
    logger.error("onInterstitialShowFailed. {0}", failureIn(data));
    endInterstitial(false);
}

// Gets true after a close event, and false if showing failed or threw. The listeners are told
// before the next advert is requested.
void MobileSupersonicService::endInterstitial(bool wasShown)
{
    userEndedinterstitialFlow->dispatch(wasShown);
    loadInterstitial();
}
