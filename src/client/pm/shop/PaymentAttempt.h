#pragma once

#include "services/shop/PaymentSuccessMessage.h"

class ProductOffer;
class PurchaseSession;

// A single purchase, while a store is processing it.
class PaymentAttempt : public Object {
    CLASS()
public:
    PaymentAttempt(Ref<ProductOffer> product, Ref<PurchaseSession> purchaseSession);

    const Ref<ProductOffer> product;
    // Records how the player got from a dynamic asset (content that the server has scheduled) to this purchase. Null if
    // the offer comes from elsewhere.
    const Ref<PurchaseSession> purchaseSession;
    // The time of the attempt, in milliseconds since the application has started.
    const int dateCreated;

    const Ref<Signal<>> paymentStarted = make<Signal<>>();
    // Dispatched when the server has confirmed the purchase.
    const Ref<Signal<Ref<PaymentSuccessMessage>>> paymentSuccess = make<Signal<Ref<PaymentSuccessMessage>>>();
    const Ref<Signal<>> paymentCanceled = make<Signal<>>();
    const Ref<Signal<Text>> paymentError = make<Signal<Text>>();
};
