#pragma once

#include "services/shop/PaymentsService.h"
#include "services/shop/StorePaymentTask.h"

// The common part of the services for real stores. They start once and survive restarts. They run one task at a time,
// either for a new purchase or for a pending one: the player has paid for it, but no task is left that waits for it.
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
    // Called when the store has reported the purchases that earlier runs have left, or can't report them.
    void becomeReadyForPending();
    // Continues with the pending purchases, unless the player isn't logged in yet or the store hasn't reported them.
    void continueWithPending();
    // Starts a task for the next pending purchase, unless a task is running.
    virtual void processPendingPurchases() = 0;
    // If the player has paid for the purchase of this task, adds it to the pending ones.
    virtual void leavePending(Ref<StorePaymentTask> task) = 0;

    // The running task, and earlier ones that a new purchase has replaced while they were waiting for an answer.
    Ref<List<Ref<StorePaymentTask>>> unfinishedTasks = make<List<Ref<StorePaymentTask>>>();
    Ref<List<Text>> productIds = make<List<Text>>();
    bool initialized = false, initializing = false;
    bool readyToProcessPendingPurchases = false, processPendingWhenReady = false;

private:
    void onRestart();
};
