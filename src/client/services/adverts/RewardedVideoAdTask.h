#pragma once

#include "services/adverts/AdvertTask.h"

class Advert;
class ProductOffer;
class PurchaseSession;
class RewardedVideoShowing;
class WaitingPopup;

class RewardedVideoAdTask : public AdvertTask {
    CLASS()
public:
    explicit RewardedVideoAdTask(int id) : AdvertTask(id) {}
    // Waits for the video if need be, shows it, claims the offer and ends itself. The player is told when there is
    // none.
    void showOnProcessPurchase(Ref<ProductOffer> productOffer, Ref<PurchaseSession> purchaseSession);
    void destroy() override;

protected:
    Ref<Advert> createAdvert() override;
    void onLoaded() override;
    void onFailed(Text reason) override;

private:
    void play();
    void onRewarded();
    void onClosed();
    void onTiredOfWaiting();
    void onRestart();

    Ref<RewardedVideoShowing> _showing;
    Ref<WaitingPopup> _waiting;
};
