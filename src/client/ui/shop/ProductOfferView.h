#pragma once

#include "runtime/Runtime.h"

class CurrencyPurchaseResponse;
class ProductOffer;
class PurchaseSession;
class RaraClip;
class SmartButton;
class TouchHelper;

// One offer in its clip, which needs a "buyButton". It fills "coinsLabel" and "priceLabel", in whose place "video"
// shows for an offer that is earned by watching one; "bonus" with its "bonusLabel" and "oldCoinsLabel"; "coupon" with
// its "couponLabel"; and "benefit0", "benefit1" ... with its mini-games.
class ProductOfferView : public Object {
    CLASS()
public:
    ProductOfferView(Ref<RaraClip> component, Ref<ProductOffer> productOffer);
    // Prices and coins follow the player's level, the coupon and the store.
    void refresh();

    const Ref<RaraClip> component;
    const Ref<ProductOffer> productOffer;
    const Ref<SmartButton> buyButton;
    const Ref<Signal<Ref<ProductOfferView>>> buyClicked = make<Signal<Ref<ProductOfferView>>>();

private:
    void onBuyClicked() { buyClicked->dispatch(this); }
};

// Puts offers into the clips "offer0", "offer1" ..., each behind the prefix, and sells them. Offers that the shop
// doesn't know, or whose currency is unknown, are passed over; clips that are left over are hidden.
class ProductOffersViewHelper : public Object {
    CLASS()
public:
    explicit ProductOffersViewHelper(Text prefix = "") : _prefix(prefix) {}
    void init(Ref<RaraClip> clip, Ref<List<double>> productOfferIds, Ref<PurchaseSession> purchaseSession);

    const Ref<List<Ref<ProductOfferView>>> productOfferViews = make<List<Ref<ProductOfferView>>>();

private:
    void buy(Ref<ProductOfferView> view);
    void buyWithCurrency(Ref<ProductOffer> offer);
    void onCurrencyPurchase(Ref<ProductOffer> offer, Ref<CurrencyPurchaseResponse> response);
    void onCurrencyPurchaseFailed();
    void setBuying(bool buying);
    void refresh();

    const Text _prefix;
    Ref<PurchaseSession> _purchaseSession;
};

// The "button" of an offer's benefit shows its "tooltip", until the next click anywhere.
class ProductOfferBenefitDecorator : public Object {
    CLASS()
public:
    explicit ProductOfferBenefitDecorator(Ref<RaraClip> component) : _component(component) {}
    void decorate();

private:
    void toggle();
    void stopListening();

    const Ref<RaraClip> _component;
    Ref<SmartButton> _button;
    Ref<RaraClip> _tooltip;
    // While the tooltip is shown.
    Ref<TouchHelper> _stageTouches;
};
