/*
 * Puts one offer into a clip and passes clicks on its buy button on as a signal, without selling
 * anything itself. The constructor fills the mini-game clips once and then calls refresh, which
 * can be repeated later because it only rewrites texts and visibility. A second class toggles a
 * tooltip and listens to the stage while that is open.
 */
#include "ui/shop/ProductOfferView.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/gui/TouchHelper.h"
#include "common/utils/NumberFormatUtils.h"
#include "data/minigame/MiniGame.h"
#include "data/shop/ProductOffer.h"
#include "pm/currencies/CurrencyPm.h"
#include "services/shop/PaymentType.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/RaraClip.h"
#include "ui/common/ClipView.h"
#include "ui/shop/ProductOffersViewHelper.h"

static bool isForVideo(const Ref<ProductOffer>& offer) { return offer->paymentType == PaymentType::VideoAd; }

Ref<Currency> ProductOfferView::paidIn(const Ref<ProductOffer>& offer)
{
    auto currency = offer->currency();
    return currency && currency->isCoinsFromDollars()
        ? CurrencyPm::instance->getCurrencyByProgramName(CurrencyPm::Coins)
        : currency;
}

static Text priceOf(const Ref<ProductOffer>& offer)
{
    // An id of 0 or less means that no game currency is involved. Such a price, and one whose
    // currency is unknown, is formatted with the currency code. Otherwise a price of 50 in a
    // currency named "Gems" becomes "50 Gems".
    auto currency = offer->currencyId > 0 ? ProductOfferView::paidIn(offer) : nullptr;
    if (!currency)
        return NumberFormatUtils::formatPrice(offer->price(), offer->currencyCode());
    return NumberFormatUtils::formatNumber(offer->price()) + " "
        + (currency->name ? currency->name : currency->programName);
}

ProductOfferView::ProductOfferView(Ref<RaraClip> component, Ref<ProductOffer> productOffer)
    : component(component), productOffer(productOffer),
      buyButton(SmartButton::fromClip(as<RaraClip>(component->fish("buyButton"))))
{
    buyButton->clicked()->add(this, &ProductOfferView::onBuyClicked);
    // Advances only for clips that are shown, so it stops at the number of mini-games and the
    // remaining clips stay hidden. With two mini-games and three clips, the third is tested with 2
    // < 2 and hidden.
    int index = 0;
    for (auto clip : component->fishClipsByIndex("benefit")) {
        clip->setVisible(productOffer->miniGames && index < productOffer->miniGames->size());
        if (clip->visible())
            showMiniGame((*productOffer->miniGames)[index++], clip);
    }
    refresh();
}

void ProductOfferView::showMiniGame(Ref<MiniGame> miniGame, Ref<RaraClip> clip)
{
    miniGame->decorate(clip, productOffer->paymentType);
    auto loading = ClipView::load(miniGame->productOfferPakUrl,
        {this, [this, miniGame, clip] {
             auto pak = RaraPakLibrary::getLibrary(miniGame->productOfferPakUrl);
             GuiUtils::removeAllAndSet(clip, miniGame->createProductOfferRaraClip(pak, productOffer->paymentType));
         }});
    // A clip that has left the stage no longer needs its picture. There may be no load to cancel.
    if (loading)
        StageHelper::onRemovedFromStage(clip, {clip, [loading] { loading->cancel(); }});
}

void ProductOfferView::refresh()
{
    auto write = [&](const char* name, Text text) { ContainerUtils::updateSmartTextField(component, name, text); };
    write("coinsLabel", NumberFormatUtils::formatNumber(productOffer->coinsToAward()));
    write("priceLabel", priceOf(productOffer));
    ContainerUtils::setVisible(component, "priceLabel", !isForVideo(productOffer));
    ContainerUtils::setVisible(component, "video", isForVideo(productOffer));
    ContainerUtils::setVisible(component, "bonus", productOffer->bonus > 0);
    // Written even while "bonus" is hidden. A bonus of 25 gives "+25%".
    write("bonusLabel", Text("+") + productOffer->bonus + "%");
    write("oldCoinsLabel", NumberFormatUtils::formatNumber(productOffer->oldQuantity()));
    ContainerUtils::setVisible(component, "coupon", productOffer->couponActive());
    write("couponLabel", Text("x") + productOffer->couponCoinsFactor());
}

void ProductOfferBenefitDecorator::decorate()
{
    _button = _component->fishSmartButton("button");
    _tooltip = _component->fishRaraClip("tooltip");
    if (!_tooltip)
        return;
    _tooltip->setVisible(false);
    // Ends the stage listening if the clip goes away while the tooltip is open.
    _tooltip->addEventListener("removedFromStage", {this, &ProductOfferBenefitDecorator::stopListening});
    if (_button)
        _button->clicked()->add(this, &ProductOfferBenefitDecorator::toggle);
}

// Runs for clicks on the button and, while the tooltip is open, for clicks elsewhere on the stage.
// Listening ends first in both cases, so opening starts with a new helper and closing leaves none.
void ProductOfferBenefitDecorator::toggle()
{
    stopListening();
    _tooltip->setVisible(!_tooltip->visible());
    if (!_tooltip->visible())
        return;
    // Excludes the button, because a click on it would toggle the tooltip twice.
    _stageTouches = make<TouchHelper>(StageHelper::virtualStage(), _button->displayObject());
    _stageTouches->clicked()->add(this, &ProductOfferBenefitDecorator::toggle);
}

void ProductOfferBenefitDecorator::stopListening()
{
    // Clears the field before destroying the helper, so a repeated call finds null and does
    // nothing.
    if (auto touches = std::exchange(_stageTouches, nullptr))
        touches->destroy();
}
