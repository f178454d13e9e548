#pragma once

#include "platform/extensions/PhoneStore.h"
#include "services/shop/StorePaymentTask.h"

// One purchase at the store of a phone. Its payload is kept on the device too, until the server has accepted it: not
// every store gives it back.
class MobilePaymentTask : public StorePaymentTask {
    CLASS()
public:
    MobilePaymentTask() : StorePaymentTask("Mobile", _count++) {}

    void startPurchase(Ref<PaymentAttempt> paymentAttempt) override;
    void processPendingPurchase(Ref<PhoneStorePurchase> pending);
    void destroy() override;
    PROPERTY Ref<PhoneStorePurchase> purchase() const { return _purchase; }

    void onPurchaseSuccess(Ref<PhoneStorePurchase> paid);
    void onPurchaseFailed(Ref<PhoneStorePurchase> failed);
    void onPurchaseCancelled(Ref<PhoneStorePurchase> cancelled);
    void onMobilePurchaseServerResponse(Ref<MobilePurchaseResponse> response);
    void onConsumeSuccessEvent() { log("consumePurchase Succeed"); }

    // Without receipt and signature.
    static Text detailsOf(Ref<PhoneStorePurchase> purchase, bool isPending = false);

protected:
    void validate() override;
    Text purchaseDetails() const override { return detailsOf(_purchase, _isPending); }
    void tellServiceOfEnd() override;

private:
    void askStore();
    void onPurchasesUpdated(PhoneStore::Purchases purchases);
    void findPayload();
    void finish(Ref<PhoneStorePurchase> ended);
    void finishAndConsume();
    void onConsumeFailed(Text errorCode, Text message);
    void saveCookie(Text storeProductId, Text payload);
    Text readCookie(Text storeProductId);

    static inline int _count = 0;
    // What the store was asked for, until it has decided.
    Text _awaitedProductId;
    Ref<PhoneStorePurchase> _purchase;
    Text _payload;
    bool _isPending = false;
};
