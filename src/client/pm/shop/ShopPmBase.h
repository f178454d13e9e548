#pragma once

#include "data/shop/Shop.h"

class PaymentAttempt;

// The offers of the shop, and the function to buy one.
class ShopPmBase : public Object {
    CLASS()
public:
    // The offers of the shop, or null before the application login.
    Ref<Shop> shop;

    // getProductOffer() finds an offer by its own id, and getProductOfferByStoreProductId() by the id of its product in
    // the store. They return null if there is no such offer.
    Ref<ProductOffer> getProductOffer(double productOfferId) const;
    Ref<ProductOffer> getProductOfferByStoreProductId(Text storeProductId) const;
    // Adds offers to the shop, except those whose id is already known.
    void addProductOffers(Ref<List<Ref<ProductOffer>>> offers);

    // Buys the offer of this attempt. The attempt's signals report the result.
    virtual void performPurchase(Ref<PaymentAttempt> paymentAttempt);
};
