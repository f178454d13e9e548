#pragma once

#include "platform/extensions/WindowsStore.h"
#include "services/shop/StorePaymentTask.h"

// A single purchase in the store of Windows, which provides neither a receipt nor a transaction id. So that the server
// doesn't credit the same purchase twice, the device saves an id for it and sends it as the additional value
// "purchaseId". The device also saves that the server has accepted the purchase.
class WindowsPaymentTask : public StorePaymentTask {
    CLASS()
public:
    WindowsPaymentTask() : StorePaymentTask("Windows", _count++) {}

    void startPurchase(Ref<PaymentAttempt> paymentAttempt) override;
    void processLeftPurchase(Ref<WindowsStorePurchase> left);
    void destroy() override;
    PROPERTY const Text& productId() const { return _productId; }
    // The purchase, when the player has paid for it; null before.
    PROPERTY Ref<WindowsStorePurchase> purchase() const { return _purchase; }

    void onMakePurchaseCompleted(WindowsStore::Purchases purchases);
    void onMakePurchaseError(int code, Text message, WindowsStore::Purchases purchases);
    void onMobilePurchaseServerResponse(Ref<MobilePurchaseResponse> response);

    // Returns a text for the log, without the store's own message, which may contain a receipt.
    static Text detailsOf(Ref<WindowsStorePurchase> purchase);

protected:
    void validate() override;
    void onErrorFromServer(Text message) override;
    Text purchaseDetails() const override { return detailsOf(_purchase); }
    void tellServiceOfEnd() override;

private:
    void askStore();

    static inline int _count = 0;
    Text _productId, _payload;
    Ref<WindowsStorePurchase> _purchase;
};
