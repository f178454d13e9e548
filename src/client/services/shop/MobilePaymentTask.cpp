/*
 * Takes one purchase through the phone's store and then through the game server. A new purchase
 * goes from startPurchase() to askStore(), and the store's updates come back to
 * onPurchaseUpdated(). Paid purchases meet in validate(), whether they are new or come from
 * processPendingPurchase(). When the server has accepted one, onMobilePurchaseServerResponse()
 * finishes and consumes it. _awaitedProductId ties store updates to this task, _purchase is the
 * purchase being processed, and _payload, which is also kept in a cookie, says which offer was
 * bought.
 */
#include "services/shop/MobilePaymentTask.h"

#include "GameSignals.h"
#include "Platform.h"
#include "common/persistent/HostCookieManager.h"
#include "common/retry/RetryManager.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ListSearch.h"
#include "data/shop/ProductOffer.h"
#include "pm/shop/PaymentAttempt.h"
#include "rpc/OrvixRPC.h"
#include "runtime/Turn.h"
#include "services/shop/MobilePaymentsService.h"
#include "services/shop/PaymentType.h"
#include "services/shop/PurchaseRecords.h"

static constexpr int kTimeToFinishMs = 1000;
// Followed by the store's product id, so there is one cookie for each product: "coins1" is kept
// under "MobilePayment_coins1". A new purchase of the same product overwrites it.
static constexpr const char* kCookiePrefix = "MobilePayment_";

static PhoneStore& store() { return PhoneStore::the(); }

// ---- At the store ----

void MobilePaymentTask::startPurchase(Ref<PaymentAttempt> paymentAttempt)
{
    begin(paymentAttempt, [this] { askStore(); });
}

void MobilePaymentTask::askStore()
{
    auto offer = attempt->product;
    auto request = make<Record>(std::initializer_list<Record::Entry>{
        {"productId", MobilePaymentsService::isOnAndroid() ? offer->googlePlayProductId : offer->appStoreProductId},
        {"quantity", 1}, {"developerPayload", createPayload()}});
    log("Purchase Request::: productId=" + request->get("productId").toText()
        + ", developerPayload=" + request->get("developerPayload").toText());
    // If the aspect takes over, _awaitedProductId isn't set here, so this call doesn't make the
    // task wait for store updates.
    if (notifyAspect<"PaymentsService.makePurchase.before">(named("thiz", this, "purchaseRequest", request)))
        return;

    // Read from the request and not from the offer, because the aspect has received the request
    // and can change it.
    _awaitedProductId = request->get("productId").to<Text>();
    _payload = request->get("developerPayload").to<Text>();
    // Saved before the store is asked. If the application ends during the purchase, findPayload()
    // can still find the offer after the next start.
    saveCookie(_awaitedProductId, _payload);
    bool isTaken = store().buy(_awaitedProductId, request->get("quantity").toInt(), _payload);
    log("makePurchase. response=" + Text::of(isTaken));
}

// Returns whether the update belongs to this task. While the task waits for "coins1", it refuses
// an update for "coins2". It accepts an update without a product only if that isn't paid, because
// a paid one would leave open what was bought.
bool MobilePaymentTask::onPurchaseUpdated(Ref<PhoneStorePurchase> updated)
{
    // Stores can leave out the product if a purchase has failed.
    bool isOwn =
        _awaitedProductId && (updated->productId ? updated->productId == _awaitedProductId : !isPaid(*updated));
    if (!isOwn)
        return false;
    Text state = updated->transactionState;
    logForPlayer("onPurchasesUpdated transactionState=" + state);
    // This state isn't final. _awaitedProductId stays set, so that the next update is still
    // recognised.
    if (state == "purchasing")
        return true;
    // Cleared before the result is handled, so that a repeated report of this purchase isn't
    // handled a second time.
    _awaitedProductId = nullptr;
    if (isPaid(*updated))
        onPurchaseSuccess(updated);
    else if (state == "deferred")
        // It can take days until somebody has agreed or paid. The purchase must stay in the store.
        completeWithCancel();
    else if (state == "failed")
        onPurchaseFailed(updated);
    else
        onPurchaseCancelled(updated);
    return true;
}

void MobilePaymentTask::onPurchaseFailed(Ref<PhoneStorePurchase> failed)
{
    finish(failed);
    completeWithStoreFailure(failed->error, {detailsOf(failed)});
}

// Also handles any final state that onPurchaseUpdated() has no branch for.
void MobilePaymentTask::onPurchaseCancelled(Ref<PhoneStorePurchase> cancelled)
{
    log("Purchase Cancelled. " + detailsOf(cancelled));
    finish(cancelled);
    completeWithCancel();
}

// Starts with a purchase that the store already holds. askStore() is skipped, so no payload has
// been created and findPayload() must look for one.
void MobilePaymentTask::processPendingPurchase(Ref<PhoneStorePurchase> pending)
{
    _purchase = pending;
    log("Processing a pending purchase. " + purchaseDetails());
    logForPlayer("Processing Pending Payment. Purhcase State: " + pending->transactionState);
    if (notifyAspect<"PaymentsService.processPendingPurchase.start">(named("thiz", this, "purchase", pending)))
        return;
    if (pending->transactionState == "purchasing" || pending->transactionState == "deferred") {
        // Nothing has been decided yet, so the purchase is left untouched in the store and only
        // the flow ends.
        endFlow();
    } else if (isPaid(*pending)) {
        GameSignals::instance->paymentProcessing->dispatch(PaymentType::Purchase);
        _isPending = true;
        validate();
    } else {
        // The purchase ended without payment, so the server isn't asked and it is only cleared
        // from the store.
        finishAndConsume();
        // consume() reports its result through signals, so the flow stays open for another second.
        endFlowLater(kTimeToFinishMs);
    }
}

void MobilePaymentTask::finish(Ref<PhoneStorePurchase> ended)
{
    log("Finishing " + ended->productId);
    store().finish(ended);
}

void MobilePaymentTask::finishAndConsume()
{
    finish(_purchase);
    // On iOS, finishing the transaction is enough. Google Play sells a product of this kind again
    // only after it has been consumed.
    if (Platform::current->isIOS())
        return;
    // The listeners must be in place before consume() is called, or an immediate result would be
    // missed. destroy() removes them.
    store().consumed->add(this, &MobilePaymentTask::onConsumeSuccessEvent);
    store().consumeFailed->add(this, &MobilePaymentTask::onConsumeFailed);
    store().consume(_purchase);
}

void MobilePaymentTask::onConsumeFailed(Text errorCode, Text message)
{
    logError("consumeFailed: [" + errorCode + "] " + message);
}

void MobilePaymentTask::destroy()
{
    store().consumed->remove(this, &MobilePaymentTask::onConsumeSuccessEvent);
    store().consumeFailed->remove(this, &MobilePaymentTask::onConsumeFailed);
}

void MobilePaymentTask::tellServiceOfEnd() { MobilePaymentsService::instance->paymentFlowEnded(this); }

// ---- At the server ----

void MobilePaymentTask::onPurchaseSuccess(Ref<PhoneStorePurchase> paid)
{
    _purchase = paid;
    guard("PURCHASE_SUCCESS_EXCEPTION", [this] { validate(); });
}

void MobilePaymentTask::validate()
{
    guard("PURCHASE_SUCCEED_EXCEPTION", [this] {
        // Comes before the aspect, so the store's success is reported even if the aspect takes
        // over the rest.
        reportStoreSuccess();
        if (notifyAspect<"PaymentsService.PurchaseSucceed.start">(named("thiz", this, "purchase", _purchase)))
            return;
        findPayload();
        log("Purchase Succeed. " + purchaseDetails());
        // Without a payload there is no offer id to send. This branch doesn't call finish(), so a
        // later attempt remains possible.
        if (!_payload) {
            logError("The shop has no offer for this purchase, so it stays in the store");
            completeWithCancel();
            return;
        }
        // The offer is taken from the payload and not from the attempt, so new and pending
        // purchases build their request in the same way.
        auto payload = PurchaseDeveloperPayload::fromDeveloperPayload(_payload);
        auto request = make<MobilePurchaseRequest>(payload->productOfferId, _purchase->productId,
            PaymentsService::scramble(_purchase->receipt), _purchase->transactionId, MobilePaymentsService::storeName(),
            payload->roomId, payload->assetName);
        // With Prompt, RetrySession asks without a cancel button, which suits a purchase that is
        // already paid.
        sendToServer(make<OrvixRPC>("mobileShopFacade", "doPurchase", request,
            OrvixRPC::Callback(this, &MobilePaymentTask::onMobilePurchaseServerResponse))
                ->withRetries(RetryType::Prompt));
    });
}

// Tries the sources in turn: the payload from askStore(), on Android the one in the purchase, then
// the cookie, and last a guess from the store product. The result can still be null, which
// validate() checks.
void MobilePaymentTask::findPayload()
{
    if (!_payload && Platform::current->isAndroid())
        _payload = _purchase->developerPayload;
    if (_payload) {
        // Stored under the product id that the store has reported, which is the key that
        // readCookie() uses for this purchase.
        saveCookie(_purchase->productId, _payload);
        return;
    }
    // The assignment is intended: a payload found in the cookie is kept and ends the search.
    if ((_payload = readCookie(_purchase->productId)))
        return;
    logForPlayer("Purchase without developerPayload, looking for its offer by the store product");
    count(event("missing_developer_payload"));
    // The guess isn't written to the cookie here, so it can't later pass for the payload of a real
    // request.
    _payload = guessPayload(_purchase->productId);
}

void MobilePaymentTask::onMobilePurchaseServerResponse(Ref<MobilePurchaseResponse> response)
{
    log("Mobile Purchase Server Response arrived. success = " + Text::of(response->success));
    if (!response->success) {
        onErrorFromServer("Server Result success=false");
        return;
    }
    // The player has already received the coins. If the store fails now, it reports the purchase again and the server
    // recognises it.
    MobilePaymentsService::instance->onAccepted(_purchase);
    // Runs in turn(), so that an error from the store doesn't prevent the cookie from being
    // cleared and the success from being reported.
    turn([this] { finishAndConsume(); });
    // Null clears the payload, so a later purchase of the same product can't pick up this offer.
    saveCookie(_purchase->productId, nullptr);
    completeWithSuccess(response);
}

void MobilePaymentTask::saveCookie(Text storeProductId, Text payload)
{
    HostCookieManager::getAppCookie()->write(kCookiePrefix + storeProductId, payload);
    logForPlayer("Saving Payment to Cookie. storeProductId=" + storeProductId + ", developerPayload=" + payload);
}

Text MobilePaymentTask::readCookie(Text storeProductId)
{
    Text payload = HostCookieManager::getAppCookie()->read(kCookiePrefix + storeProductId).to<Text>();
    logForPlayer("Retrieved Payment cookie. storeProductId=" + storeProductId + ", developerPayload=" + payload);
    return payload;
}

// Accepts null, so callers can log without checking first. The receipt is left out of the text.
Text MobilePaymentTask::detailsOf(Ref<PhoneStorePurchase> purchase, bool isPending)
{
    if (!purchase)
        return "<Null Purchase>";
    return "Purchase Details: " + purchase->productId + ", quantity=" + purchase->quantity
        + ", state=" + purchase->transactionState + ", error=" + purchase->error
        + ", currentPurchaseIsPending=" + Text::of(isPending) + " , transactionId=" + purchase->transactionId
        + ", developerPayload=" + purchase->developerPayload;
}
