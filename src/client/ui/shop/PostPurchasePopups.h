#pragma once

#include "common/tasks/NoOpTask.h"

class PaymentSuccessMessage;
class PaymentType;

// Covers the time until the store has settled a payment. It can't be shown yet.
class PostPurchaseProcessingPopup : public NoOpTask {
    CLASS()
public:
    explicit PostPurchaseProcessingPopup(Ref<PaymentType> /*paymentType*/) {}
    virtual void show() { execute(); }
    virtual void popupCloseRequest() {}
};

// Shows what the player has bought. It can't be shown yet.
class PostPurchaseSuccessPopup : public Object {
    CLASS()
public:
    static Ref<ITask> getPostPurchasePopupOrTask(Ref<PaymentSuccessMessage> /*message*/) { return make<NoOpTask>(); }
};
