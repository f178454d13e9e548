/*
 * Finds the store's product for an offer and holds the switch for local prices. The instance is
 * created on first use, while the switch is static and works without it.
 */
#include "data/shop/StoreProductsHelper.h"

#include "Platform.h"
#include "common/persistent/HostCookieManager.h"
#include "data/shop/ProductOffer.h"

Ref<StoreProductsHelper> StoreProductsHelper::instance()
{
    return _instance ? _instance : (_instance = make<StoreProductsHelper>());
}

bool StoreProductsHelper::showLocalPrices()
{
    // The stored switch has no effect until a mobile platform is set.
    return _showLocalPrices && Platform::current && Platform::current->isMobile();
}

void StoreProductsHelper::setShowLocalPrices(bool show)
{
    _showLocalPrices = show;
    HostCookieManager::getAppCookie()->write("showLocalPrices", show);
}

Ref<StoreProduct> StoreProductsHelper::getStoreProduct(Ref<ProductOffer> productOffer) const
{
    // Every platform except iOS uses the Google Play id.
    Text id = Platform::current == Platform::IOS ? productOffer->appStoreProductId : productOffer->googlePlayProductId;
    for (auto product : _products)
        if (product->id == id)
            return product;
    return nullptr;
}
