#pragma once

class ITask;
class InterstitialEvent;
class ProductOffer;
class PurchaseSession;

// Shows adverts of the second of the game's two advert networks.
class ISupersonicService : public Interface {
    INTERFACE()
    virtual void showRewardedVideo(Ref<ProductOffer> productOffer, Ref<PurchaseSession> purchaseSession) = 0;
    virtual Ref<ITask> getShowInterstitialTask(Ref<InterstitialEvent> event) = 0;
};

class SupersonicService : public Object {
    CLASS()
public:
    // The service for the second advert network. Null until a script starts the network.
    static inline Ref<ISupersonicService> instance;
};
