#pragma once

#include "services/supersonic/SupersonicService.h"

class ITask;
class InterstitialEvent;
class InterstitialPlacement;
class ProductOffer;
class PurchaseSession;
class RewardedVideoShowing;

// The second advert network, which loads its adverts by itself. On computers, the adverts are only simulated.
class MobileSupersonicService : public Object, public virtual ISupersonicService {
    CLASS()
public:
    MobileSupersonicService();
    void init();

    void showRewardedVideo(Ref<ProductOffer> productOffer, Ref<PurchaseSession> purchaseSession) override;
    PROPERTY bool videosAvailable() const { return _videosAvailable; }
    void onVideosAvailabilityChange(bool videosAvailableNow);
    // The offer for which the current video is shown, and whether the player has earned it. Without a video, they are
    // -1 and false.
    PROPERTY double productOfferId() const;
    PROPERTY bool rewardOnClose() const;

    Ref<ITask> getShowInterstitialTask(Ref<InterstitialEvent> event) override;
    PROPERTY bool interstitialAvailable() const;
    bool isInterstitialPlacementCapped(Ref<InterstitialPlacement> placement) const;
    void showInterstitial(Ref<InterstitialPlacement> placement);
    // Dispatched when a full-screen advert has ended. The argument says whether the advert was shown.
    const Ref<Signal<bool>> userEndedinterstitialFlow = make<Signal<bool>>();

private:
    void startNetwork();
    void listen();
    void loadInterstitial();
    void endInterstitial(bool wasShown);

    void onVideoOpened(Text data);
    void onVideoAdRewarded(Text data);
    void onMobileVideoClosed(Text data);
    void onVideoFailed(Text data);
    void onVideoAvailabilityChanged(Text data);
    void onInterstitialOpen(Text data);
    void onInterstitialClose(Text data);
    void onInterstitialLoadFailed(Text data);
    void onInterstitialShowFailed(Text data);

    bool _videosAvailable = false;
    // The video that the player has requested. Null when it has closed.
    Ref<RewardedVideoShowing> _showing;
};
