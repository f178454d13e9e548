#pragma once

#include "services/shop/PaymentsService.h"

class StorePaymentTask;

// What the services of real stores do alike: they start once and outlive restarts, and they run one task at a time,
// for a purchase of the player or for one after the other of those that were left.
class StorePaymentsService : public Object, public virtual IMobilePaymentsService {
    CLASS()
public:
    void processPendingPurchasesWhenReady() override;
    PROPERTY Ref<List<Text>> storeProductIds() override { return productIds; }
    PROPERTY Text serviceImpl() override { return classOf().simpleName(); }
    virtual void paymentFlowEnded(Ref<StorePaymentTask> task);

    Ref<StorePaymentTask> paymentTask;

protected:
    // Answers false when it has been called before.
    bool beginInit(Ref<List<Text>> ids);
    // The one before it hears no more of the store.
    void makeCurrent(Ref<StorePaymentTask> task);
    // For a purchase that comes too early. The marker begins the report.
    void refuse(Ref<PaymentAttempt> attempt, Text marker, Text code, Text description);
    // Those that were left are known, as far as they can be.
    void becomeReadyForPending();
    // Hands out the next one, unless a task is current.
    virtual void processPendingPurchases() = 0;

    Ref<List<Text>> productIds = make<List<Text>>();
    bool initialized = false, initializing = false;
    bool readyToProcessPendingPurchases = false, processPendingWhenReady = false;
};
