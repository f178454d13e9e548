#pragma once

#include "data/shop/ProductOffer.h"

// All offers, in the order in which the server has sent them. Offers can be added but not removed.
class Shop : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<ProductOffer>>> productOffers = make<List<Ref<ProductOffer>>>();

    // Returns the offer with this id, or null if there is none.
    virtual Ref<ProductOffer> getProductOffer(double offerId) { return _offersById->get(offerId); }
    Ref<ProductOffer> getProductOfferByStoreProductId(Text storeProductId) const;
    // Adds these offers to the shop. Offers whose ids are already in the shop are ignored.
    void addProductOffers(Ref<List<Ref<ProductOffer>>> offers);

    // These functions return the ids of all products that the client has to look up in the store.
    Ref<List<Text>> getAndroidProductIds() const;
    Ref<List<Text>> getAppleProductIds() const;
    Ref<List<Text>> getWindowsProductIds() const;

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;

private:
    Ref<Map<double, Ref<ProductOffer>>> _offersById = make<Map<double, Ref<ProductOffer>>>();
};
