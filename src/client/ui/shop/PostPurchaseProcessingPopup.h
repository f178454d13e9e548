#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class PaymentType;

// Shown until the store has finished processing a payment.
class PostPurchaseProcessingPopup : public BaseMessagePopup {
    CLASS()
public:
    explicit PostPurchaseProcessingPopup(Ref<PaymentType> paymentType) : _paymentType(std::move(paymentType)) {}

protected:
    void showImpl() override;

private:
    void init();

    const Ref<PaymentType> _paymentType;
};
