#pragma once

#include "services/externalads/ExternalAdsService.h"

class ISupersonicService;
class ITask;
class InterstitialEvent;
class ProductOffer;
class PurchaseSession;

// Shows adverts of the advert network that was started.
class MobileExternalAdsService : public Object, public virtual IExternalAdsService {
    CLASS()
public:
    void showRewardedVideo(Ref<ProductOffer> productOffer, Ref<PurchaseSession> purchaseSession) override;
    // Returns a task that shows a full-screen advert. The network is chosen when this function is called, not when the
    // task runs.
    Ref<ITask> getShowInterstitialTask(Ref<InterstitialEvent> event) override;
    void initAdMob() override;
    void initIronSource() override;
    PROPERTY Ref<ISupersonicService> mobileSupersonicService() const;
};
