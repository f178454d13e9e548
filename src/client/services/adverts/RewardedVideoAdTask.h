#pragma once

#include "services/adverts/AdvertTask.h"

class Advert;
class ProductOffer;
class PurchaseSession;
class RewardedVideoShowing;
class WaitingPopup;

// A video that the player watches to earn an offer.
class RewardedVideoAdTask : public AdvertTask {
    CLASS()
public:
    explicit RewardedVideoAdTask(int id) : AdvertTask(id) {}
    // Loads the video if necessary, shows it, claims the offer, and then destroys this task. If there is no video, the
    // player is told.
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
    void onWaitingCanceled();
    void onRestart();

    Ref<RewardedVideoShowing> _showing;
    Ref<WaitingPopup> _waiting;
};
