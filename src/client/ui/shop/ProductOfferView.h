#pragma once

class Currency;
class ProductOffer;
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

    // Returns the currency of the price, or null if it is unknown. Prices in dollars' worth of coins are paid in coins.
    UNLISTED static Ref<Currency> paidIn(const Ref<ProductOffer>& offer);

private:
    void onBuyClicked() { buyClicked->dispatch(this); }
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
