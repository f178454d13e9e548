#pragma once

#include "platform/extensions/WindowsStore.h"
#include "services/shop/StorePaymentTask.h"

// One purchase at the store of Windows, which gives neither a receipt nor a transaction id. So that one that comes
// again is not credited again, the device keeps an id for it, which goes to the server as "purchaseId" in the appendix,
// and notes when the server has accepted it.
class WindowsPaymentTask : public StorePaymentTask {
    CLASS()
public:
    WindowsPaymentTask() : StorePaymentTask("Windows", _count++) {}

    void startPurchase(Ref<PaymentAttempt> paymentAttempt) override;
    void processLeftPurchase(Ref<WindowsStorePurchase> left);
    void destroy() override;

    void onMakePurchaseCompleted(WindowsStore::Purchases purchases);
    void onMakePurchaseError(int code, Text message, WindowsStore::Purchases purchases);
    void onMobilePurchaseServerResponse(Ref<MobilePurchaseResponse> response);

    // Without the store's own message, which may hold a receipt.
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
