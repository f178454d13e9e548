#include "pm/shop/MobileShopPm.h"

#include "Platform.h"
#include "common/utils/AspectHooks.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/dynamiccontent/PurchaseSession.h"
#include "pm/shop/PaymentAttempt.h"
#include "pm/shop/ShopPm.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"
#include "services/shop/EmulatorPaymentsService.h"
#include "ui/application/ApplicationPm.h"

void MobileShopPm::init()
{
    ShopPm::instance = this;
    ApplicationLoginResponseMessage::responseSignal()->register_(
        "Subscriber_ShopPm", {this, &MobileShopPm::onApplicationLoginResponseMessage});
}

void MobileShopPm::destroyByContext() { ShopPm::instance = nullptr; }

void MobileShopPm::onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message)
{
    if (!message->firstLogin())
        return;
    shop = message->response()->shop ? message->response()->shop : make<Shop>();
    if (PaymentsService::instance)
        PaymentsService::instance->init(storeProductIds());
}

Ref<List<Text>> MobileShopPm::storeProductIds() const
{
    if (Platform::current->isAndroid() || Platform::current->isEmulator())
        return shop->getAndroidProductIds();
    if (Platform::current->isIOS())
        return shop->getAppleProductIds();
    return Platform::current->isWindows() ? shop->getWindowsProductIds() : nullptr;
}

void MobileShopPm::performPurchase(Ref<PaymentAttempt> paymentAttempt)
{
    if (notifyAspect<"MobileShopPm.performPurchase">(this, paymentAttempt))
        return;
    auto session = paymentAttempt->purchaseSession;
    bool isTest = session && session->emulatorRequested && ApplicationPm::isDevModeOrTestPlayer();
    auto store =
        OrvixEnvironment::isNotInProduction() || isTest ? EmulatorPaymentsService::instance : PaymentsService::instance;
    if (store)
        store->purchaseProduct(paymentAttempt);
    else
        PaymentsService::fail(paymentAttempt, "SERVICE_NOT_INITIALIZED");
}
