/*
 * Matches offers with the clips of a shop and carries out the purchase when a buy button is
 * clicked. After init, the application timer refreshes the views while the clip is on the stage. A
 * click goes one of three ways: a rewarded video, a request to the server for prices in a game
 * currency, or a payment attempt through the shop. The last two lock all buy buttons while they
 * are in progress. A successful currency purchase ends with a sequence of tasks that presents the
 * items.
 */
#include "ui/shop/ProductOffersViewHelper.h"

#include "Platform.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/retry/RetryManager.h"
#include "common/tasks/MethodTask.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/NumberFormatUtils.h"
#include "data/adverts/RewardedVideo.h"
#include "data/dynamiccontent/PurchaseSession.h"
#include "data/shop/ProductOffer.h"
#include "pm/InsufficientFundsHelper.h"
#include "pm/adverts/RewardedVideoAppearancePm.h"
#include "pm/currencies/CurrencyPm.h"
#include "pm/shop/PaymentAttempt.h"
#include "pm/shop/ShopPm.h"
#include "rpc/OrvixRPC.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "services/externalads/ExternalAdsService.h"
#include "services/shop/PaymentType.h"
#include "services/shop/PaymentsService.h"
#include "starpak/ui/RaraClip.h"
#include "ui/GameTimer.h"
#include "ui/shop/PostPurchaseSuccessPopup.h"

static bool isForVideo(const Ref<ProductOffer>& offer) { return offer->paymentType == PaymentType::VideoAd; }

// Videos are not offered on Windows. Elsewhere it depends on the placement that belongs to the
// session's asset type, so the same offer can be available in one popup and not in another.
static bool canShowVideo(const Ref<PurchaseSession>& session)
{
    return !Platform::current->isWindows()
        && RewardedVideoAppearancePm::instance->isVideosAvailableNow(
            RewardedVideoPlacement::fromDynamicAssetType(session->assetType));
}

void ProductOffersViewHelper::init(
    Ref<RaraClip> clip, Ref<List<double>> productOfferIds, Ref<PurchaseSession> purchaseSession)
{
    _purchaseSession = purchaseSession;
    auto places = clip->fishClipsByIndex(_prefix + "offer");
    // A missing list counts as an empty one, which hides all the clips.
    for (double id : productOfferIds ? productOfferIds : make<List<double>>()) {
        auto offer = ShopPm::instance->getProductOffer(id);
        if (!offer || (isForVideo(offer) && !canShowVideo(purchaseSession))
            || (offer->currencyId > 0 && !ProductOfferView::paidIn(offer)))
            continue;
        // The number of views is also the index of the next free clip, so skipped offers leave no
        // gap. If the second of three offers is skipped, the third goes into "offer1".
        if (productOfferViews->size() == places->size())
            break;
        productOfferViews->push(make<ProductOfferView>((*places)[productOfferViews->size()], offer));
        productOfferViews->last()->buyClicked->add(this, &ProductOffersViewHelper::buy);
    }
    for (int i = productOfferViews->size(); i < places->size(); ++i)
        (*places)[i]->setVisible(false);

    // Keep the offers up to date, because a coupon can end while they are shown.
    if (!productOfferViews->isEmpty())
        StageHelper::listenToStage(clip,
            {this, [this] { GameTimer::instance()->application()->add(this, &ProductOffersViewHelper::refresh); }},
            {this, [this] { GameTimer::instance()->application()->remove(this, &ProductOffersViewHelper::refresh); }});
}

void ProductOffersViewHelper::refresh()
{
    for (auto view : productOfferViews) {
        view->refresh();
        // Availability can change after init. The offer then keeps its place, and just its button
        // is switched off or on.
        if (isForVideo(view->productOffer))
            view->buyButton->setEnabled(canShowVideo(_purchaseSession));
    }
}

void ProductOffersViewHelper::buy(Ref<ProductOfferView> view)
{
    _purchaseSession->logPlayerClicked(view->productOffer->id, productOfferViews->indexOf(view));
    if (isForVideo(view->productOffer))
        return ExternalAdsService::instance->showRewardedVideo(view->productOffer, _purchaseSession);
    if (view->productOffer->currencyId > 0)
        return buyWithCurrency(view->productOffer);
    // The handlers are attached before performPurchase, so that they don't miss a signal. The
    // buttons are locked when the payment starts, and success, error and cancellation each unlock
    // them.
    auto attempt = make<PaymentAttempt>(view->productOffer, _purchaseSession);
    attempt->paymentStarted->addOnce(this, &ProductOffersViewHelper::setBuying, true);
    attempt->paymentSuccess->addOnce(this, [this] { setBuying(false); });
    attempt->paymentError->addOnce(this, [this] { setBuying(false); });
    attempt->paymentCanceled->addOnce(this, &ProductOffersViewHelper::setBuying, false);
    ShopPm::instance->performPurchase(attempt);
}

void ProductOffersViewHelper::buyWithCurrency(Ref<ProductOffer> offer)
{
    // The currency isn't checked for null, because init leaves out offers whose currency is
    // unknown. A balance equal to the price is enough: with a price of 500, 499 opens the popup
    // and 500 goes on to the request.
    if (auto currency = ProductOfferView::paidIn(offer); currency->balance() < offer->price())
        return InsufficientFundsHelper::showInsufficientFundsPopups("shop", currency->programName);
    // Locked before the request is sent. Both the answer and the failure handler lead to
    // setBuying(false).
    setBuying(true);
    auto request = make<GenericData>()->add("productOfferId", offer->id)->add("origin", _purchaseSession->origin());
    make<OrvixRPC>("currencyFacade", "purchaseProductOffer", request)
        ->withRetries(RetryType::Prompt)
        ->addCallback(
            {this, [this, offer](Ref<CurrencyPurchaseResponse> answer) { onCurrencyPurchase(offer, answer); }})
        ->onFailure({this, &ProductOffersViewHelper::onCurrencyPurchaseFailed})
        ->call();
}

// The currency in the answer has the balance after the payment. The purchased items are added when they are shown.
void ProductOffersViewHelper::onCurrencyPurchase(Ref<ProductOffer> offer, Ref<CurrencyPurchaseResponse> response)
{
    // Done before the check for success, so a refused purchase also corrects the balance if the
    // answer contains a currency.
    if (response->currency)
        CurrencyPm::instance->update(response->currency);
    if (!response->succeed)
        return onCurrencyPurchaseFailed();
    setBuying(false);
    auto session = _purchaseSession;
    session->logPlayerPurchased(-1);
    // Listeners of this first signal are told at once, those of the second one only after the
    // popup and the mini-games had their turn.
    session->currencyPaymentSuccess1()->dispatch(session);

    auto steps = make<TaskSequence>();
    // A step that fails must not keep the later ones from running, above all the second signal and
    // the end of the message.
    steps->setSkipsFailures(true);
    auto message = make<PaymentSuccessMessage>(offer->id, -1, NaN, NaN, nullptr, nullptr, 0);
    // An offer without coins skips this popup and goes straight on to its mini-games.
    if (offer->coinsToAward() > 0)
        steps->appendTask(PostPurchaseSuccessPopup::getPostPurchasePopupOrTask(message));
    steps->appendTask(CurrencyPm::instance->createMiniGameTasks(response, offer));
    steps->appendTask(MethodTask::create(session->currencyPaymentSuccess2()->dispatcher(), arrayOf(session)));
    steps->appendMethod({message, &PaymentSuccessMessage::end});
    steps->execute();
}

// Reached when the request fails and also when the server answers that the purchase didn't
// succeed.
void ProductOffersViewHelper::onCurrencyPurchaseFailed()
{
    setBuying(false);
    PaymentsService::fail(nullptr, nullptr);
}

// Disables the buttons during a purchase, so that a second touch doesn't buy something again.
void ProductOffersViewHelper::setBuying(bool buying)
{
    // Covers the buttons of all offers, not just the clicked one. The timer's refresh can run
    // meanwhile, but it calls setEnabled and not this setter.
    for (auto view : productOfferViews)
        view->buyButton->setResponsive(!buying);
}
