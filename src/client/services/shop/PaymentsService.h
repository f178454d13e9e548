#pragma once

#include "services/shop/IMobilePaymentsService.h"

class PaymentsService : public Object {
    CLASS()
public:
    // Null until the game controller has chosen one, and where the platform has no store.
    static inline Ref<IMobilePaymentsService> instance;

    // Tells that a purchase has failed. The attempt may be null.
    static void fail(Ref<PaymentAttempt> attempt, Text code);
    // As the server wants a receipt.
    static Text scramble(Text receipt);
};

// Not built yet: the real stores. Until then each purchase fails at once.
class UnbuiltStore : public Object, public virtual IMobilePaymentsService {
    CLASS()
public:
    void init(Ref<List<Text>> productIds) override { _productIds = productIds; }
    void purchaseProduct(Ref<PaymentAttempt> attempt) override;
    void processPendingPurchasesWhenReady() override {}
    PROPERTY Ref<List<Text>> storeProductIds() override { return _productIds; }
    PROPERTY Text serviceImpl() override { return classOf().simpleName(); }

private:
    Ref<List<Text>> _productIds = make<List<Text>>();
};
