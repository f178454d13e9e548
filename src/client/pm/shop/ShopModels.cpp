/*
 * Fills the shop at the first login, initialises the payments service with the product ids of the
 * platform, and later routes each purchase to the real store or to the emulator. The login
 * messages also set or reset the coupon. Local prices are switched on separately, when the
 * payments service reports that it is initialized. Before the first login the shop is null: the
 * two lookups then return null, while adding offers and listing product ids need a shop.
 */
#include "GameClock.h"
#include "Platform.h"
#include "com/kelvark/CoreUtils.h"
#include "common/utils/AspectHooks.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/coupon/AppLoginShopCoupon.h"
#include "data/dynamiccontent/PurchaseSession.h"
#include "data/shop/StoreProductsHelper.h"
#include "platform/log/Log.h"
#include "pm/shop/MobileShopPm.h"
#include "pm/shop/ModuleShopPm.h"
#include "pm/shop/PaymentAttempt.h"
#include "pm/shop/ShopCouponPm.h"
#include "pm/shop/ShopPm.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"
#include "services/shop/EmulatorPaymentsService.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "ui/application/ApplicationPm.h"

// ---- ShopPmBase ----

Ref<ProductOffer> ShopPmBase::getProductOffer(double productOfferId) const
{
    return shop ? shop->getProductOffer(productOfferId) : nullptr;
}

Ref<ProductOffer> ShopPmBase::getProductOfferByStoreProductId(Text storeProductId) const
{
    return shop ? shop->getProductOfferByStoreProductId(storeProductId) : nullptr;
}

// Unlike the lookups above, this doesn't check for a null shop, so it must not be called before
// the first login.
void ShopPmBase::addProductOffers(Ref<List<Ref<ProductOffer>>> offers) { shop->addProductOffers(offers); }

// Subclasses that sell something must override this. The error names the class, which shows where
// the override is missing.
void ShopPmBase::performPurchase(Ref<PaymentAttempt>)
{
    throw Error("Not implemented - performPurchase (" + classOf().qualifiedName() + ")");
}

// ---- MobileShopPm ----

void MobileShopPm::init()
{
    ShopPm::instance = this;
    ApplicationLoginResponseMessage::responseSignal()->register_(
        "Subscriber_ShopPm", {this, &MobileShopPm::onApplicationLoginResponseMessage});
}

void MobileShopPm::destroyByContext() { ShopPm::instance = nullptr; }

void MobileShopPm::onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message)
{
    // Later logins keep the shop, and with it the offers that were added since the first one.
    if (!message->firstLogin())
        return;
    // An answer without a shop leads to an empty one, so that storeProductIds() can use it without
    // a check. It must be set before the service is initialised with those ids.
    shop = message->response()->shop ? message->response()->shop : make<Shop>();
    if (PaymentsService::instance)
        PaymentsService::instance->init(storeProductIds());
}

Ref<List<Text>> MobileShopPm::storeProductIds() const
{
    // The emulator shares the Android ids. On a platform that none of these checks recognises, the
    // result is null.
    if (Platform::current->isAndroid() || Platform::current->isEmulator())
        return shop->getAndroidProductIds();
    if (Platform::current->isIOS())
        return shop->getAppleProductIds();
    return Platform::current->isWindows() ? shop->getWindowsProductIds() : nullptr;
}

void MobileShopPm::performPurchase(Ref<PaymentAttempt> paymentAttempt)
{
    // A handler that returns true has taken over the purchase, so no store is asked.
    if (notifyAspect<"MobileShopPm.performPurchase">(this, paymentAttempt))
        return;
    auto session = paymentAttempt->purchaseSession;
    // The request for the emulator alone isn't enough: the player must also be in dev mode or a
    // test player.
    bool isTest = session && session->emulatorRequested && ApplicationPm::isDevModeOrTestPlayer();
    // The condition groups as (not in production || test), so outside production each purchase
    // goes to the emulator.
    auto store =
        OrvixEnvironment::isNotInProduction() || isTest ? EmulatorPaymentsService::instance : PaymentsService::instance;
    if (store)
        store->purchaseProduct(paymentAttempt);
    else
        PaymentsService::fail(paymentAttempt, "SERVICE_NOT_INITIALIZED");
}

PaymentAttempt::PaymentAttempt(Ref<ProductOffer> product, Ref<PurchaseSession> purchaseSession)
    : product(std::move(product)), purchaseSession(std::move(purchaseSession)), dateCreated(CoreUtils::getTimer2())
{
}

// ---- ShopCouponPm ----

bool ShopCouponPm::isActive() const { return _coinsFactor > 1 && GameClock::availableNow() < _expiryTime; }

void ShopCouponPm::updateCoupon(double coinsFactor, double expiryTime)
{
    _coinsFactor = coinsFactor;
    _expiryTime = expiryTime;
}

void ShopCouponPm::onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message)
{
    // A login without a coupon resets the factor to 1, which ends a coupon from an earlier login.
    if (auto coupon = message->response()->appLoginShopCoupon)
        updateCoupon(coupon->coinsFactor, coupon->expiryTime);
    else
        updateCoupon(1, 0);
}

// ---- ModuleShopPm ----

void ModuleShopPm::init()
{
    SharedMap::registerInvoke("PaymentsService.initialized", {this, &ModuleShopPm::onPaymentsServiceInitialized});
}

void ModuleShopPm::onPaymentsServiceInitialized()
{
    // The exception stops here, so that it can't reach whoever has invoked the function.
    try {
        StoreProductsHelper::setShowLocalPrices(true);
    } catch (const std::exception& error) {
        Log(ModuleShopPm::record).error("ModuleShopPm error=" + Error::from(error).stackText());
    }
}
