#pragma once

#include "services/shop/PaymentsService.h"

class StorePaymentTask;

// The common part of the services for real stores. They start once and survive restarts. They run one task at a time,
// either for a new purchase or for one that an earlier run has left.
class StorePaymentsService : public Object, public virtual IMobilePaymentsService {
    CLASS()
public:
    void processPendingPurchasesWhenReady() override;
    PROPERTY Ref<List<Text>> storeProductIds() override { return productIds; }
    PROPERTY Text serviceImpl() override { return classOf().simpleName(); }
    virtual void paymentFlowEnded(Ref<StorePaymentTask> task);

    Ref<StorePaymentTask> paymentTask;

protected:
    // Begins to set up the store for the products with these ids. Returns false if this has begun before.
    bool beginInit(Ref<List<Text>> ids);
    // Makes this the running task. The previous task no longer listens to the store.
    void makeCurrent(Ref<StorePaymentTask> task);
    // Reports the failure of a purchase that was made before the store was ready. The report begins with the marker.
    void refuse(Ref<PaymentAttempt> attempt, Text marker, Text code, Text description);
    // Called when the store has reported the purchases that earlier runs have left, or can't report them. Processes
    // them now if processPendingPurchasesWhenReady() was called before.
    void becomeReadyForPending();
    // Starts a task for the next purchase that an earlier run has left, unless a task is running.
    virtual void processPendingPurchases() = 0;

    Ref<List<Text>> productIds = make<List<Text>>();
    bool initialized = false, initializing = false;
    bool readyToProcessPendingPurchases = false, processPendingWhenReady = false;
};
