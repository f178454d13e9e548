/*
 * Forwards the lookups to the shop, with null as the result while there is none, and leaves the
 * purchase to subclasses.
 */
#include "pm/shop/ShopPmBase.h"

#include "pm/shop/PaymentAttempt.h"

Ref<ProductOffer> ShopPmBase::getProductOffer(double productOfferId) const
{
    return shop ? shop->getProductOffer(productOfferId) : nullptr;
}

Ref<ProductOffer> ShopPmBase::getProductOfferByStoreProductId(Text storeProductId) const
{
    return shop ? shop->getProductOfferByStoreProductId(storeProductId) : nullptr;
}

// Needs a shop, so it must not be called before the login.
void ShopPmBase::addProductOffers(Ref<List<Ref<ProductOffer>>> offers) { shop->addProductOffers(offers); }

void ShopPmBase::performPurchase(Ref<PaymentAttempt>)
{
    throw Error("Not implemented - performPurchase (" + classOf().qualifiedName() + ")");
}
