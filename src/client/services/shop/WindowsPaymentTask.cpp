/*
 * Takes one purchase through the store and the server, and keeps enough on the device to continue
 * in a later run. A new purchase goes from startPurchase() through askStore() to
 * onMakePurchaseCompleted(), a left one enters at processLeftPurchase(), and both meet in
 * validate(). When the server accepts, the purchase is marked, the store is asked to consume it,
 * and the task ends. Where notifyAspect() returns true in a condition, the method leaves out its
 * own remaining steps.
 */
#include "services/shop/WindowsPaymentTask.h"

#include "GameSignals.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/GUID.h"
#include "common/utils/ListSearch.h"
#include "data/shop/ProductOffer.h"
#include "platform/log/Log.h"
#include "pm/shop/PaymentAttempt.h"
#include "rpc/OrvixRPC.h"
#include "runtime/Turn.h"
#include "services/shop/PaymentType.h"
#include "services/shop/PurchaseRecords.h"
#include "services/shop/WindowsPaymentsService.h"

using Payments = WindowsPaymentsService;

static constinit Log logger(WindowsPaymentTask::record);

static WindowsStore& store() { return WindowsStore::the(); }

// ---- At the store ----

void WindowsPaymentTask::startPurchase(Ref<PaymentAttempt> paymentAttempt)
{
    if (!notifyAspect<"WindowsPaymentTask.startPurchase">(this, paymentAttempt))
        begin(paymentAttempt, [this] { askStore(); });
}

void WindowsPaymentTask::askStore()
{
    auto request =
        make<Record>(std::initializer_list<Record::Entry>{{"productId", attempt->product->windowsStoreProductId}});
    log("Purchase Request::: productId=" + attempt->product->windowsStoreProductId);
    if (notifyAspect<"WindowsPaymentsService.makePurchase.before">(named("thiz", this, "purchaseRequest", request)))
        return;

    // The id is read back from the record, so a hook that changes the record also changes the
    // product that is bought.
    _productId = request->get("productId").to<Text>();
    _payload = createPayload();
    // If an earlier purchase of this product is not finished yet, its stored data must stay.
    if (Payments::kept(Payments::kPurchaseId, _productId).isNull())
        Payments::keep(Payments::kPayload, _productId, _payload);
    // The listeners must be in place before buy(), or an early answer would be lost. destroy()
    // removes them.
    store().bought->add(this, &WindowsPaymentTask::onMakePurchaseCompleted);
    store().buyFailed->add(this, &WindowsPaymentTask::onMakePurchaseError);
    bool isTaken = store().buy(_productId);
    log("makePurchase. productId=" + _productId + ", response=" + Text::of(isTaken));
    notifyAspect<"WindowsPaymentTask.startPurchase.after">(this, attempt, request, isTaken);
}

void WindowsPaymentTask::onMakePurchaseCompleted(WindowsStore::Purchases purchases)
{
    if (notifyAspect<"WindowsPaymentTask.onMakePurchaseCompleted">(this, purchases))
        return;
    logger.info("onMakePurchaseCompleted. event={0}", purchases ? purchases->toString() : Text());
    // Other purchases stay in the account until the next start.
    _purchase = firstIn(purchases, [this](auto& purchase) { return purchase.productId == _productId; });
    // Without a match the task keeps listening, because its own product can still be reported by a
    // later event.
    if (!_purchase)
        return;
    // The store has answered, so the task stops listening. Otherwise a later event for the same
    // product would start validate() a second time.
    destroy();
    // The store only sells a product again after the last purchase was consumed, so the old data aren't needed any
    // more.
    Payments::forgetPurchase(_productId);
    // This replaces the payload of an earlier purchase, which askStore() has left in place if a
    // purchase id was still saved.
    Payments::keep(Payments::kPayload, _productId, _payload);
    guard("PURCHASE_SUCCESS_EXCEPTION", [this] { validate(); });
}

void WindowsPaymentTask::onMakePurchaseError(int code, Text message, WindowsStore::Purchases purchases)
{
    if (notifyAspect<"WindowsPaymentTask.onMakePurchaseError">(this, code, message, purchases))
        return;
    logger.error("ERROR: [{0}] :{1}", code, message);
    if (code == WindowsStore::kCancelled) {
        completeWithCancel();
        return;
    }
    std::vector<Text> details;
    for (auto& purchase : presentIn(purchases))
        details.push_back(detailsOf(purchase));
    // completeWithStoreFailure() needs at least one entry, so a failure without purchases is
    // reported as "<Null Purchase>".
    if (details.empty())
        details.push_back(detailsOf(nullptr));
    completeWithStoreFailure(message, details);
}

void WindowsPaymentTask::processLeftPurchase(Ref<WindowsStorePurchase> left)
{
    _purchase = left;
    _productId = left->productId;
    // A left purchase has no attempt, so its offer can only come from the saved payload or from a
    // guess by product.
    _payload = Payments::kept(Payments::kPayload, _productId).to<Text>();
    if (!_payload)
        _payload = guessPayload(_productId);

    // This must be tested before the payload. The payload of an accepted purchase has been
    // cleared, so the next branch could leave it in the store unconsumed. The server isn't asked
    // again, since only the consumption is still open.
    if (Payments::kept(Payments::kAccepted, _productId).toBoolean()) {
        Payments::instance->consume(_productId);
        endFlow();
    } else if (!_payload) {
        log("The shop has no offer for this purchase, so it stays in the store. " + purchaseDetails());
        endFlow();
    } else {
        GameSignals::instance->paymentProcessing->dispatch(PaymentType::Purchase);
        validate();
    }
}

// Can run several times for one task: after the store's answer, and again from paymentFlowEnded().
// A task for a left purchase has never added these listeners.
void WindowsPaymentTask::destroy()
{
    store().bought->remove(this, &WindowsPaymentTask::onMakePurchaseCompleted);
    store().buyFailed->remove(this, &WindowsPaymentTask::onMakePurchaseError);
}

void WindowsPaymentTask::tellServiceOfEnd() { Payments::instance->paymentFlowEnded(this); }

// ---- At the server ----

void WindowsPaymentTask::validate()
{
    if (notifyAspect<"WindowsPaymentTask.onPurchaseSuccessEventImpl">(this, _purchase))
        return;
    guard("PURCHASE_SUCCEED_EXCEPTION", [this] {
        reportStoreSuccess();
        if (notifyAspect<"WindowsPaymentsService.PurchaseSucceed.start">(named("thiz", this, "purchase", _purchase)))
            return;
        log("Purchase Succeed. Purchase=: " + purchaseDetails());
        // The id must be saved before the request leaves. If the first try saves id A and gets no
        // answer, a retry or a task in the next run finds A and sends it again.
        if (Payments::kept(Payments::kPurchaseId, _productId).isNull())
            Payments::keep(Payments::kPurchaseId, _productId, GUID::create());
        // A pending purchase has no attempt and uses the text found by processLeftPurchase(). From
        // "31|7|0|ShopPopup", the request gets offer 31, room 0 and "ShopPopup"; the 7 isn't sent.
        auto payload = PurchaseDeveloperPayload::fromDeveloperPayload(attempt ? createPayload() : _payload);
        auto request = make<MobilePurchaseRequest>(payload->productOfferId, _productId, nullptr,
            "windows-transaction-id", nullptr, payload->roomId, payload->assetName);
        request->putAppendix("purchaseId", Payments::kept(Payments::kPurchaseId, _productId));
        sendToServer(make<OrvixRPC>("mobileShopFacade", "doWindowsPurchase", request,
            OrvixRPC::Callback(this, &WindowsPaymentTask::onMobilePurchaseServerResponse)));
    });
}

void WindowsPaymentTask::onMobilePurchaseServerResponse(Ref<MobilePurchaseResponse> response)
{
    if (notifyAspect<"WindowsPaymentTask.onMobilePurchaseServerResponse">(this, response))
        return;
    log("Windows Purchase Server Response arrived. success = " + Text::of(response->success));
    // A refusal is handled like a failed call. Nothing has been marked or consumed yet, so the
    // purchase is still in the store for another try.
    if (!response->success) {
        onErrorFromServer("Server Result success=false");
        return;
    }
    // The mark is saved first. If the application ends before the store has consumed the purchase,
    // processLeftPurchase() finds the mark and only repeats the consumption.
    Payments::keep(Payments::kAccepted, _productId, true);
    Payments::keep(Payments::kPayload, _productId, nullptr);
    turn([this] { Payments::instance->consume(_productId); });
    completeWithSuccess(response);
}

void WindowsPaymentTask::onErrorFromServer(Text message)
{
    if (!notifyAspect<"WindowsPaymentTask.onErrorFromServer">(this, message))
        StorePaymentTask::onErrorFromServer(message);
}

Text WindowsPaymentTask::detailsOf(Ref<WindowsStorePurchase> purchase)
{
    if (!purchase)
        return "<Null Purchase>";
    return "Purchase Details: " + purchase->productId + ", quantity=" + purchase->quantity
        + ", active=" + Text::of(purchase->active);
}
