#pragma once

#include "runtime/Runtime.h"

class PaymentAttempt;

// Sells through a store, and tells of it on the payment signals of GameSignals.
class IPaymentsService : public Interface {
    INTERFACE()
    // Not built yet: the stores.
    virtual void init(Ref<List<Text>> /*storeProductIds*/) {}
    virtual void purchaseProduct(Ref<PaymentAttempt>) {}
};

class PaymentsService : public Object {
    CLASS()
public:
    // Null until the game controller has chosen one.
    static inline Ref<IPaymentsService> instance;
};
