#pragma once

#include "runtime/Runtime.h"

class PaymentSuccessMessage;
class PaymentType;
class PostPurchaseProcessingPopup;

// Shows the progress of a purchase, whatever store it is made in, and then everything that was bought.
class PaymentsPopupHandler : public Object {
    CLASS()
public:
    PaymentsPopupHandler();

private:
    void onPaymentProcessing(Ref<Object> paymentType);
    void onPaymentSuccess(Ref<Object> message);
    void onPaymentError();
    void onPaymentCanceled();
    void closeProcessingPopup();

    Ref<PostPurchaseProcessingPopup> _postPurchaseProcessingPopup;
};
