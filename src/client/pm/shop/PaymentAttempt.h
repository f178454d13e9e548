#pragma once

#include "services/shop/PaymentSuccessMessage.h"

class ProductOffer;
class PurchaseSession;

// One purchase on its way through a store.
class PaymentAttempt : public Object {
    CLASS()
public:
    PaymentAttempt(Ref<ProductOffer> product, Ref<PurchaseSession> purchaseSession);

    const Ref<ProductOffer> product;
    // Of the content that made the offer.
    const Ref<PurchaseSession> purchaseSession;
    // Milliseconds since the application started.
    const int dateCreated;

    const Ref<Signal<>> paymentStarted = make<Signal<>>();
    // The server has confirmed it.
    const Ref<Signal<Ref<PaymentSuccessMessage>>> paymentSuccess = make<Signal<Ref<PaymentSuccessMessage>>>();
    const Ref<Signal<>> paymentCanceled = make<Signal<>>();
    const Ref<Signal<Text>> paymentError = make<Signal<Text>>();
};
