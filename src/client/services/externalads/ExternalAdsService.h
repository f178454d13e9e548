#pragma once

class ITask;
class InterstitialEvent;
class ProductOffer;
class PurchaseSession;

// Shows adverts of others, from whichever network is there.
class IExternalAdsService : public Interface {
    INTERFACE()
    // A video that pays for the offer.
    virtual void showRewardedVideo(Ref<ProductOffer> productOffer, Ref<PurchaseSession> purchaseSession) = 0;
    // Shows one that fills the screen, if the server wants one there and the network has one. It never fails.
    virtual Ref<ITask> getShowInterstitialTask(Ref<InterstitialEvent> event) = 0;
    // The first network, and the second, which serves only without the first.
    virtual void initAdMob() = 0;
    virtual void initIronSource() = 0;
};

class ExternalAdsService : public Object {
    CLASS()
public:
    static inline Ref<IExternalAdsService> instance;
};

// On devices without adverts.
class DummyExternalAdsService : public Object, public virtual IExternalAdsService {
    CLASS()
public:
    DummyExternalAdsService();
    void showRewardedVideo(Ref<ProductOffer>, Ref<PurchaseSession>) override {}
    Ref<ITask> getShowInterstitialTask(Ref<InterstitialEvent> event) override;
    void initAdMob() override {}
    void initIronSource() override {}
};
