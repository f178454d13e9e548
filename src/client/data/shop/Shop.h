#pragma once

#include "data/shop/ProductOffer.h"

// All that is offered, in the server's order. It only grows.
class Shop : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<ProductOffer>>> productOffers = make<List<Ref<ProductOffer>>>();

    // Null when there is no such offer.
    virtual Ref<ProductOffer> getProductOffer(double offerId) { return _offersById->get(offerId); }
    Ref<ProductOffer> getProductOfferByStoreProductId(Text storeProductId) const;
    // An offer whose id is known stays as it is.
    void addProductOffers(Ref<List<Ref<ProductOffer>>> offers);

    // What each store is asked for, every id once.
    Ref<List<Text>> getAndroidProductIds() const;
    Ref<List<Text>> getAppleProductIds() const;
    Ref<List<Text>> getWindowsProductIds() const;

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;

private:
    Ref<Map<double, Ref<ProductOffer>>> _offersById = make<Map<double, Ref<ProductOffer>>>();
};
