#pragma once

#include "data/shop/Shop.h"

class PaymentAttempt;

// The offers of the shop, and the way to buy one.
class ShopPmBase : public Object {
    CLASS()
public:
    // Null before the application login.
    Ref<Shop> shop;

    // Null when there is none.
    Ref<ProductOffer> getProductOffer(double productOfferId) const;
    Ref<ProductOffer> getProductOfferByStoreProductId(Text storeProductId) const;
    // An offer whose id is known stays as it is.
    void addProductOffers(Ref<List<Ref<ProductOffer>>> offers);

    // The attempt's signals tell what comes of it.
    virtual void performPurchase(Ref<PaymentAttempt> paymentAttempt);
};
