#pragma once

#include "common/gui/Destroyable.h"

class Advert;
class ProductOffer;
class PurchaseSession;
class RewardedVideoShowing;
class WaitingPopup;

// One advert of the first network, from its loading until it has been shown, has failed or has grown old.
class AdvertTask : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit AdvertTask(int id) : id(id) {}

    // Once is enough.
    void load();
    PROPERTY bool loaded() const { return _loadedAt >= 0; }
    // Also while it loads. One that is on the screen doesn't grow old: somebody waits for its end.
    bool canShowVideo() const;
    void destroy() override;

    const int id;
    // In milliseconds: a network that had none is not asked again at once.
    int waitTimeBeforeNextPreload = 0;

protected:
    virtual Ref<Advert> createAdvert() = 0;
    virtual void onLoaded();
    virtual void onFailed(Text reason);
    void showAdvert();

    // Null before load() and after destroy().
    Ref<Advert> _advert;
    bool _isOver = false, _isShowing = false;

private:
    int _loadedAt = -1;
};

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

class InterstitialTask : public AdvertTask {
    CLASS()
public:
    explicit InterstitialTask(int id) : AdvertTask(id) {}
    void show();
    // Once, with whether it was shown.
    const Ref<Signal<bool>> completeSignal = make<Signal<bool>>();

protected:
    Ref<Advert> createAdvert() override;
    void onFailed(Text reason) override;

private:
    void end(bool wasShown);
};
