#pragma once

#include "runtime/Runtime.h"

class PaymentAttempt;

// Sells products through a store. The result of each purchase is dispatched on the payment signals of GameSignals, and
// then on those of the PaymentAttempt.
class IMobilePaymentsService : public Interface {
    INTERFACE()
    // Prepares the store for the products with these ids. When the store is ready, this service invokes
    // "PaymentsService.initialized" in the SharedMap.
    virtual void init(Ref<List<Text>> productIds) = 0;
    virtual void purchaseProduct(Ref<PaymentAttempt> attempt) = 0;
    // Processes purchases that were paid, but never confirmed by the server.
    virtual void processPendingPurchasesWhenReady() = 0;
    PROPERTY virtual Ref<List<Text>> storeProductIds() = 0;
    PROPERTY virtual Text serviceImpl() = 0;
};
