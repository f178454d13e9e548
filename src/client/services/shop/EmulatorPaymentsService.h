#pragma once

#include "services/shop/PaymentsService.h"

class MobilePurchaseResponse;

// A simulated store for the emulator and for test environments (labs), where purchases cost no money. It accepts each
// purchase after a second.
class EmulatorPaymentsService : public Object, public virtual IMobilePaymentsService {
    CLASS()
public:
    static inline Ref<IMobilePaymentsService> instance;
    PROPERTY static Text ORVIX_PREFIX() { return PaymentsService::receiptPrefix(); }

    void init(Ref<List<Text>> productIds) override;
    void purchaseProduct(Ref<PaymentAttempt> attempt) override;
    void processPendingPurchasesWhenReady() override {}
    void restorePurchases() {}
    PROPERTY Ref<List<Text>> storeProductIds() override { return _productIds; }
    PROPERTY Text serviceImpl() override { return "EmulatorPaymentsService"; }

private:
    void validate(Ref<PaymentAttempt> attempt);
    void onResponse(Ref<PaymentAttempt> attempt, Ref<MobilePurchaseResponse> response);
    void onError(Ref<PaymentAttempt> attempt, Text message);

    Ref<List<Text>> _productIds;
};
