/*
 * Keeps the offers in an ordered list and in a map by id, which have to change together. Reading
 * JSON rebuilds the map from the list, and later additions go into both. Searches by store id and
 * the id lists for the stores go through the ordered list.
 */
#include "data/shop/Shop.h"

#include "common/utils/ListSearch.h"

Ref<OrvixRPCObject> Shop::fromJSONObject(Ref<JSONObject> jsonObject)
{
    BaseOrvixRPCObject::fromJSONObject(jsonObject);
    productOffers = make<List<Ref<ProductOffer>>>(presentIn(productOffers));
    // Without this, ids from an earlier read would still be found and would block new offers in
    // addProductOffers.
    _offersById->clear();
    for (auto offer : productOffers)
        _offersById->set(offer->id, offer);
    return this;
}

Ref<ProductOffer> Shop::getProductOfferByStoreProductId(Text storeProductId) const
{
    for (auto offer : productOffers)
        if (offer->googlePlayProductId == storeProductId || offer->appStoreProductId == storeProductId
            || offer->windowsStoreProductId == storeProductId)
            return offer;
    return nullptr;
}

void Shop::addProductOffers(Ref<List<Ref<ProductOffer>>> offers)
{
    if (!offers)
        return;
    for (auto offer : offers) {
        // Because the map is updated inside the loop, this also skips a second offer with the same
        // id within the added list.
        if (_offersById->has(offer->id))
            continue;
        _offersById->set(offer->id, offer);
        productOffers->push(offer);
    }
}

// The member pointer selects the store whose ids are collected. An id shared by several offers is
// listed once.
static Ref<List<Text>> storeIds(const Shop& shop, Text ProductOffer::* idInStore, bool (*isForMoney)(ProductOffer&))
{
    auto ids = make<List<Text>>();
    for (auto offer : shop.productOffers)
        // Offers that are not sold in this store have no id.
        if (Text id = (*offer).*idInStore;
            id && offer->paymentType == PaymentType::Purchase && isForMoney(*offer) && !ids->contains(id))
            ids->push(id);
    return ids;
}

static bool hasNoCurrency(ProductOffer& offer) { return !offer.currency(); }

Ref<List<Text>> Shop::getAndroidProductIds() const
{
    return storeIds(
        *this, &ProductOffer::googlePlayProductId, [](ProductOffer& offer) { return offer.currencyId < 0; });
}

Ref<List<Text>> Shop::getAppleProductIds() const
{
    return storeIds(*this, &ProductOffer::appStoreProductId, hasNoCurrency);
}

Ref<List<Text>> Shop::getWindowsProductIds() const
{
    return storeIds(*this, &ProductOffer::windowsStoreProductId, hasNoCurrency);
}
