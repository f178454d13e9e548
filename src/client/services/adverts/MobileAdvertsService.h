#pragma once

#include "services/adverts/AdvertTask.h"
#include "services/adverts/AdvertsService.h"
#include "services/adverts/InterstitialTask.h"

// Keeps adverts of the first of the game's two advert networks loaded, so that one can be shown at once. Checks every
// second whether some of them must be replaced.
class MobileAdvertsService : public Object, public virtual IAdvertsService {
    CLASS()
public:
    // Starts the advert network and loads the first adverts. The network is only started once in a process. If several
    // services are created, the last one loads the adverts.
    void init() override;

    // Returns a full-screen advert that has been loaded, or null if none is ready. The advert stays in the service's
    // list.
    Ref<InterstitialTask> getLoadedInterstitial();
    void showRewardedVideo(Ref<ProductOffer> productOffer, Ref<PurchaseSession> purchaseSession);

    int preloadedVideoAdsCount = 1, preloadedInterstitialCount = 1;

private:
    struct Stock {
        Ref<List<Ref<AdvertTask>>> tasks = make<List<Ref<AdvertTask>>>();
        // No advert is loaded before this time.
        int pausedUntil = 0;
    };

    bool startNetwork();
    Text getAdmobAppId();
    void loadVideoAdsAndInterstitials();
    void loadVideoAds();
    void loadInterstitials();
    template <class Task> void topUp(Stock& stock, int count);
    void onRestart();
    void takeOut(Stock& stock, const Ref<AdvertTask>& task);

    static inline bool _wasStarted = false, _isNetworkUp = false;
    static inline unsigned _nextPass = 0;
    int _lastId = 0;
    Stock _videos, _interstitials;
};
