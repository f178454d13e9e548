#pragma once

class ITask;
class InterstitialEvent;
class ProductOffer;
class PurchaseSession;

// Shows adverts, from whichever network is available.
class IExternalAdsService : public Interface {
    INTERFACE()
    // Shows a video with which the player earns the offer.
    virtual void showRewardedVideo(Ref<ProductOffer> productOffer, Ref<PurchaseSession> purchaseSession) = 0;
    // Returns a task that shows an advert on the full screen, if the server has scheduled one for this event and the
    // network has one. The task never fails.
    virtual Ref<ITask> getShowInterstitialTask(Ref<InterstitialEvent> event) = 0;
    // These functions start the game's first and second advert network. The second one is only used if the first one
    // wasn't started.
    virtual void initAdMob() = 0;
    virtual void initIronSource() = 0;
};

class ExternalAdsService : public Object {
    CLASS()
public:
    static inline Ref<IExternalAdsService> instance;
};

// A service for devices without adverts.
class DummyExternalAdsService : public Object, public virtual IExternalAdsService {
    CLASS()
public:
    DummyExternalAdsService();
    void showRewardedVideo(Ref<ProductOffer>, Ref<PurchaseSession>) override {}
    Ref<ITask> getShowInterstitialTask(Ref<InterstitialEvent> event) override;
    void initAdMob() override {}
    void initIronSource() override {}
};
