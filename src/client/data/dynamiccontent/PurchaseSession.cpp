/*
 * Reports the steps of a purchase as activities that share one session id. A click stores the
 * offer and a payment stores its id before sending, so a later report also carries what the
 * earlier steps stored. Each step first asks notifyAspect(), and a true result ends the normal
 * handling of that step.
 */
#include "data/dynamiccontent/PurchaseSession.h"

#include "common/utils/AspectHooks.h"
#include "data/dynamiccontent/ApplicationAssetActivityLogRequest.h"
#include "data/shop/StoreProductsHelper.h"
#include "platform/log/Log.h"
#include "pm/ApplicationAssetActivityPm.h"
#include "pm/UserPm.h"
#include "pm/shop/ShopPm.h"

// Returns null if no player is logged in.
static Text nextSessionId(const Text& name)
{
    auto activities = ApplicationAssetActivityPm::instance;
    if (!activities || !UserPm::instance || !UserPm::instance->user)
        return nullptr;
    return Text::of(UserPm::instance->user->id) + "__" + activities->loginTime() + "_" + name + "_"
        + activities->nextRunningNumber();
}

// The session id is fixed here. A session created before login keeps a null id, so it sends
// nothing even after the player logs in.
PurchaseSession::PurchaseSession(
    Text name, Text assetType, double assetId, Ref<List<double>> productOfferIds, Ref<List<Text>> matchingProperties)
    : name(name), assetType(assetType), assetId(assetId), assetSessionId(nextSessionId(name)),
      productOfferIds(productOfferIds), matchingProperties(matchingProperties ? matchingProperties : make<List<Text>>())
{
}

void PurchaseSession::logPlayerSaw(Ref<ApplicationAssetActivityType> activityType)
{
    if (!notifyAspect<"PurchaseSession.logPlayerSaw">(this, activityType))
        sendActivity(ApplicationAssetActivityType::UserSaw);
}

void PurchaseSession::logPlayerClicked(double productOfferId, int offerIndex)
{
    if (notifyAspect<"PurchaseSession.logPlayerClicked">(this, productOfferId))
        return;
    // Must be set before sending, because sendActivity() copies these fields into the request. A
    // second click replaces the first, and a purchase is reported with the latest one. Without a
    // click, the id stays -1 and the index 0.
    _clickedOfferId = productOfferId;
    _clickedOfferIndex = offerIndex;
    sendActivity(ApplicationAssetActivityType::UserClicked);
}

void PurchaseSession::logPlayerPurchased(double paymentId)
{
    if (notifyAspect<"PurchaseSession.logPlayerPurchased">(this, paymentId))
        return;
    _paymentId = paymentId;
    sendActivity(ApplicationAssetActivityType::UserPurchased);
    // Listeners are told even if the report was skipped for lack of a session id or failed with a
    // logged error, but not if the aspect took over the purchase above.
    paymentSuccess->dispatch(this);
}

void PurchaseSession::sendActivity(Ref<ApplicationAssetActivityType> activityType)
{
    // The aspect is asked first, so it learns of the activity even when there is no session id.
    if (notifyAspect<"PurchaseSession.sendActivity">(this, activityType) || !assetSessionId)
        return;
    try {
        auto activity = make<ApplicationAssetActivityLogRequest>();
        activity->assetSessionId = assetSessionId;
        activity->activityType = activityType;
        activity->assetId = assetId;
        activity->assetType = assetType;
        activity->assetName = name;
        activity->productOfferIds = productOfferIds;
        activity->matchingProperties = matchingProperties;
        activity->chosenProductOfferId = _clickedOfferId;
        activity->chosenProductOfferIndex = _clickedOfferIndex;
        activity->paymentId = _paymentId;
        activity->userBalance = UserPm::instance->userBalanceModel();
        activity->userLevel = UserPm::instance->levelNumber();
        // The factor comes from the first offer in the list. It isn't set if the list is null or
        // empty, or if the shop doesn't find the offer.
        if (productOfferIds && !productOfferIds->isEmpty())
            if (auto offer = ShopPm::instance->getProductOffer(productOfferIds->first()))
                activity->couponCoinsFactor = offer->couponCoinsFactor();
        Text ofStore = StoreProductsHelper::instance()->getCurrencyCode();
        // If the store's currency is EUR, this gives "EUR_EUR" with local prices and "USD_EUR"
        // without them.
        activity->currencyCode = (StoreProductsHelper::showLocalPrices() ? ofStore : Text("USD")) + "_" + ofStore;
        ApplicationAssetActivityPm::instance->logActivity(activity);
    } catch (const std::exception& error) {
        Log(record).error("Could not send purchase session activity {0}", Error::from(error).stackText());
    }
}
