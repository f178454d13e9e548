/*
 * Waits until "PaymentsService.initialized" is invoked through SharedMap and then turns on local
 * prices. An exception on the way is logged and goes no further.
 */
#include "pm/shop/ModuleShopPm.h"

#include "data/shop/StoreProductsHelper.h"
#include "platform/log/Log.h"
#include "starpak/definition/starscript/SharedMap.h"

void ModuleShopPm::init()
{
    SharedMap::registerInvoke("PaymentsService.initialized", {this, &ModuleShopPm::onPaymentsServiceInitialized});
}

void ModuleShopPm::onPaymentsServiceInitialized()
{
    try {
        StoreProductsHelper::setShowLocalPrices(true);
    } catch (const std::exception& error) {
        Log(ModuleShopPm::record).error("ModuleShopPm error={0}", Error::from(error).stackText());
    }
}
