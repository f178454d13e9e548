#pragma once

class Currency;
class MiniGame;
class ProductOffer;
class RaraClip;
class SmartButton;
class TouchHelper;

// Shows an offer in a clip that contains a "buyButton". Fills "coinsLabel" and "priceLabel", or shows "video" instead
// of the price if the player pays by watching one; "bonus" with "bonusLabel" and "oldCoinsLabel"; "coupon" with
// "couponLabel"; and "benefit0", "benefit1" ... with the offer's mini-games. The content of these clips is replaced if
// a mini-game has a picture of its own, as soon as that is loaded.
class ProductOfferView : public Object {
    CLASS()
public:
    ProductOfferView(Ref<RaraClip> component, Ref<ProductOffer> productOffer);
    // Updates the price and the coins, which depend on the player's level, the coupon and the store.
    void refresh();

    const Ref<RaraClip> component;
    const Ref<ProductOffer> productOffer;
    const Ref<SmartButton> buyButton;
    const Ref<Signal<Ref<ProductOfferView>>> buyClicked = make<Signal<Ref<ProductOfferView>>>();

    // Returns the currency in which the offer is paid, or null if it is unknown. If the price is in "CoinsFromDollars",
    // this is coins.
    UNLISTED static Ref<Currency> paidIn(const Ref<ProductOffer>& offer);

private:
    void showMiniGame(Ref<MiniGame> miniGame, Ref<RaraClip> clip);
    void onBuyClicked() { buyClicked->dispatch(this); }
};

// Explains what the player gets with an offer besides the coins. A click on the child "button" shows the child
// "tooltip" until the next click.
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
    // Notices touches anywhere on the stage, which hide the tooltip. Only set while the tooltip is shown.
    Ref<TouchHelper> _stageTouches;
};
