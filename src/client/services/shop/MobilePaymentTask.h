#pragma once

#include "platform/extensions/PhoneStore.h"
#include "services/shop/StorePaymentTask.h"

// A single purchase in the store of a phone. Its payload, which names the offer, is also saved on the device until the
// server has accepted the purchase, because not every store returns it.
class MobilePaymentTask : public StorePaymentTask {
    CLASS()
public:
    MobilePaymentTask() : StorePaymentTask("Mobile", _count++) {}

    void startPurchase(Ref<PaymentAttempt> paymentAttempt) override;
    void processPendingPurchase(Ref<PhoneStorePurchase> pending);
    void destroy() override;
    PROPERTY Ref<PhoneStorePurchase> purchase() const { return _purchase; }

    // Called when the store has changed the state of a purchase. Returns false if this task isn't waiting for it.
    bool onPurchaseUpdated(Ref<PhoneStorePurchase> updated);
    void onPurchaseSuccess(Ref<PhoneStorePurchase> paid);
    void onPurchaseFailed(Ref<PhoneStorePurchase> failed);
    void onPurchaseCancelled(Ref<PhoneStorePurchase> cancelled);
    void onMobilePurchaseServerResponse(Ref<MobilePurchaseResponse> response);
    void onConsumeSuccessEvent() { log("consumePurchase Succeed"); }

    static bool isPaid(const PhoneStorePurchase& purchase) { return purchase.transactionState == "purchased"; }
    // Returns a text for the log, without the receipt and the signature.
    static Text detailsOf(Ref<PhoneStorePurchase> purchase, bool isPending = false);

protected:
    void validate() override;
    Text purchaseDetails() const override { return detailsOf(_purchase, _isPending); }
    void tellServiceOfEnd() override;

private:
    void askStore();
    void findPayload();
    void finish(Ref<PhoneStorePurchase> ended);
    void finishAndConsume();
    void onConsumeFailed(Text errorCode, Text message);
    void saveCookie(Text storeProductId, Text payload);
    Text readCookie(Text storeProductId);

    static inline int _count = 0;
    // The id of the requested product, until the store has decided.
    Text _awaitedProductId;
    Ref<PhoneStorePurchase> _purchase;
    Text _payload;
    bool _isPending = false;
};
