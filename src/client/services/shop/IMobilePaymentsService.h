#pragma once

#include "runtime/Runtime.h"

class PaymentAttempt;

// Sells through a store. It tells each outcome on the payment signals of GameSignals, then on those of the attempt.
class IMobilePaymentsService : public Interface {
    INTERFACE()
    // Once it is ready to sell, it invokes "PaymentsService.initialized".
    virtual void init(Ref<List<Text>> productIds) = 0;
    virtual void purchaseProduct(Ref<PaymentAttempt> attempt) = 0;
    // Those that were paid, but never confirmed by the server.
    virtual void processPendingPurchasesWhenReady() = 0;
    PROPERTY virtual Ref<List<Text>> storeProductIds() = 0;
    PROPERTY virtual Text serviceImpl() = 0;
};
