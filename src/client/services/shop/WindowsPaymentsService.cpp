#include "services/shop/WindowsPaymentsService.h"

#include "GameSignals.h"
#include "common/persistent/HostCookieManager.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/GUID.h"
#include "common/utils/ListSearch.h"
#include "data/shop/ProductOffer.h"
#include "platform/log/Log.h"
#include "pm/shop/PaymentAttempt.h"
#include "rpc/OrvixRPC.h"
#include "runtime/Turn.h"
#include "services/shop/PaymentType.h"
#include "services/shop/PurchaseRecords.h"
#include "services/shop/WindowsPaymentTask.h"
#include "starpak/definition/starscript/SharedMap.h"

static constinit Log logger(WindowsPaymentsService::record);

static WindowsStore& store() { return WindowsStore::the(); }

// ---- What the device keeps of a product's purchase, until the store has consumed it ----

static constexpr const char *kPayload = "WindowsPayment_", *kPurchaseId = "WindowsPaymentId_",
                            *kAccepted = "WindowsPaymentAccepted_";

static Value kept(const char* what, const Text& productId)
{
    return HostCookieManager::getAppCookie()->read(what + productId);
}

static void keep(const char* what, const Text& productId, const Value& value)
{
    if (kept(what, productId) != value)
        HostCookieManager::getAppCookie()->write(what + productId, value);
}

static void forgetPurchase(const Text& productId)
{
    keep(kPurchaseId, productId, nullptr);
    keep(kAccepted, productId, nullptr);
}

// ---- Setting up ----

void WindowsPaymentsService::init(Ref<List<Text>> ids)
{
    if (!beginInit(ids))
        return;
    instance = this;
    setup();
}

void WindowsPaymentsService::setup()
{
    if (notifyAspect<"WindowsPaymentsService.setup.start">(this))
        return;
    if (!store().isSupported()) {
        logger.info("The store is not supported on this device");
        return;
    }
    logger.info("The store's version: " + store().version());
    store().productsLoaded->add({this, &WindowsPaymentsService::onGetProductsCompleted});
    store().productsFailed->add({this, &WindowsPaymentsService::onGetProductsError});
    store().purchasesLoaded->add({this, &WindowsPaymentsService::onGetPurchasesCompleted});
    store().purchasesFailed->add({this, &WindowsPaymentsService::onGetPurchasesError});
    store().consumed->add({this, &WindowsPaymentsService::onConsumed});
    store().consumeFailed->add({this, &WindowsPaymentsService::onConsumeFailed});
    store().logged->add({this, &WindowsPaymentsService::onLog});
    store().debugLogged->add({this, &WindowsPaymentsService::onDebugLog});
    logger.info("Calling SETUP");
    bool isSetUp = store().setUp();
    logger.info("Called SETUP. setupSuccess = " + Text::of(isSetUp));
    getProducts();
    notifyAspect<"WindowsPaymentsService.setup.after">(this);
}

void WindowsPaymentsService::getProducts()
{
    if (notifyAspect<"WindowsPaymentsService.getProducts.before">(this))
        return;
    logger.info(Text("Asking the store for ") + productIds->size() + " products: " + productIds->toString());
    store().queryProducts(productIds);
    notifyAspect<"WindowsPaymentsService.getProducts.after">(this);
}

void WindowsPaymentsService::onGetProductsCompleted(WindowsStore::Products products)
{
    if (notifyAspect<"WindowsPaymentsService.onGetProductsCompleted">(this, products))
        return;
    store().productsLoaded->remove({this, &WindowsPaymentsService::onGetProductsCompleted});
    store().productsFailed->remove({this, &WindowsPaymentsService::onGetProductsError});
    for (auto& product : presentIn(products))
        logger.info("Received product with id:" + product->id + ", title:" + product->title + ", price:"
            + product->priceText + ", description: " + product->description + ", toString=" + product->toString());
    initialized = true;
    logger.info("initialized = true");
    if (notifyAspect<"WindowsPaymentsService.initialized">(named("thiz", this)))
        return;
    SharedMap::invoke("PaymentsService.initialized");
    getPruchasesOnInit();
}

void WindowsPaymentsService::onGetProductsError(int code, Text message)
{
    logger.error(Text("ERROR: [") + code + "] : " + message);
}

void WindowsPaymentsService::onLog(Text text)
{
    if (!notifyAspect<"WindowsPaymentsService.onLog">(this, text))
        logger.info("Store log: " + text);
}

void WindowsPaymentsService::onDebugLog(Text text)
{
    if (!notifyAspect<"WindowsPaymentsService.onDebugLog">(this, text))
        logger.info("Store debug log: " + text);
}

// ---- What earlier runs have left ----

void WindowsPaymentsService::getPruchasesOnInit()
{
    if (notifyAspect<"WindowsPaymentsService.getPruchasesOnInit">(this))
        return;
    logger.info("getPruchasesOnInit - start");
    bool isTaken = store().queryPurchases();
    logger.info("getPruchasesOnInit - Called. response=" + Text::of(isTaken));
    notifyAspect<"WindowsPaymentsService.getPruchasesOnInit.after">(this);
}

void WindowsPaymentsService::onGetPurchasesCompleted(WindowsStore::Purchases purchases)
{
    if (notifyAspect<"WindowsPaymentsService.onGetPurchasesCompleted">(this, purchases))
        return;
    for (auto& purchase : presentIn(purchases))
        logger.info("In the account: " + WindowsPaymentTask::detailsOf(purchase));
    _leftPurchases = allIn(purchases, [](auto& purchase) { return purchase.active; });
    // A run may have ended before it heard that the store had consumed one.
    if (!paymentTask)
        for (Text productId : productIds)
            if (!firstIn(_leftPurchases, [&](auto& left) { return left.productId == productId; }))
                forgetPurchase(productId);
    becomeReadyForPending();
}

void WindowsPaymentsService::onGetPurchasesError(int code, Text message)
{
    if (!notifyAspect<"WindowsPaymentsService.onGetPurchasesError">(this, code, message))
        logger.error(Text("onGetPurchasesError: [") + code + "] " + message);
}

void WindowsPaymentsService::processPendingPurchases()
{
    if (_leftPurchases->isEmpty() || paymentTask)
        return;
    auto task = make<WindowsPaymentTask>();
    makeCurrent(task);
    task->processLeftPurchase(_leftPurchases->shift());
}

// ---- Purchases ----

void WindowsPaymentsService::purchaseProduct(Ref<PaymentAttempt> attempt)
{
    if (notifyAspect<"WindowsPaymentsService.purchaseProduct">(this, attempt))
        return;
    if (!initialized) {
        refuse(
            attempt, "#WINDOWS_PAYMENT_FAILED__", "SERVICE_NOT_INITIALIZED", "MobilePaymentsService not initialized!");
        return;
    }
    auto task = make<WindowsPaymentTask>();
    makeCurrent(task);
    task->startPurchase(attempt);
}

void WindowsPaymentsService::consume(Text storeProductId)
{
    // The list of the account may have come while the player was buying this one.
    _leftPurchases = allIn(_leftPurchases, [&](auto& left) { return left.productId != storeProductId; });
    logger.info("Consume Purchase. storeProductId=" + storeProductId);
    _beingConsumed->push(storeProductId);
    bool isTaken = store().consume(storeProductId);
    if (!isTaken)
        _beingConsumed->remove(storeProductId);
    logger.info("Consumed Purchase. response=" + Text::of(isTaken));
}

void WindowsPaymentsService::onConsumed()
{
    logger.info("WindowsPayment consumePurchase Succeed");
    if (!_beingConsumed->isEmpty())
        forgetPurchase(_beingConsumed->shift());
}

void WindowsPaymentsService::onConsumeFailed(int code, Text message)
{
    logger.error(Text("WindowsPayment consumeFailed billingEvent=ERROR: [") + code + "] :" + message);
    if (!_beingConsumed->isEmpty())
        _beingConsumed->shift();
}

// ---- WindowsPaymentTask: at the store ----

void WindowsPaymentTask::startPurchase(Ref<PaymentAttempt> paymentAttempt)
{
    if (!notifyAspect<"WindowsPaymentTask.startPurchase">(this, paymentAttempt))
        begin(paymentAttempt, [this] { askStore(); });
}

void WindowsPaymentTask::askStore()
{
    auto request =
        make<Record>(std::initializer_list<Record::Entry>{{"productId", attempt->product->windowsStoreProductId}});
    log("Purchase Request::: productId=" + attempt->product->windowsStoreProductId);
    if (notifyAspect<"WindowsPaymentsService.makePurchase.before">(named("thiz", this, "purchaseRequest", request)))
        return;

    _productId = request->get("productId").to<Text>();
    _payload = createPayload();
    // An earlier purchase that still waits for the server keeps its offer.
    if (kept(kPurchaseId, _productId).isNull())
        keep(kPayload, _productId, _payload);
    store().bought->add({this, &WindowsPaymentTask::onMakePurchaseCompleted});
    store().buyFailed->add({this, &WindowsPaymentTask::onMakePurchaseError});
    bool isTaken = store().buy(_productId);
    log("makePurchase. productId=" + _productId + ", response=" + Text::of(isTaken));
    notifyAspect<"WindowsPaymentTask.startPurchase.after">(this, attempt, request, isTaken);
}

void WindowsPaymentTask::onMakePurchaseCompleted(WindowsStore::Purchases purchases)
{
    if (notifyAspect<"WindowsPaymentTask.onMakePurchaseCompleted">(this, purchases))
        return;
    logger.info("onMakePurchaseCompleted. event=" + (purchases ? purchases->toString() : Text()));
    // Any other stays in the account, for the next start.
    _purchase = firstIn(purchases, [this](auto& purchase) { return purchase.productId == _productId; });
    if (!_purchase)
        return;
    destroy();
    // The store sells a product again only when the last one is consumed.
    forgetPurchase(_productId);
    keep(kPayload, _productId, _payload);
    guard("PURCHASE_SUCCESS_EXCEPTION", [this] { validate(); });
}

void WindowsPaymentTask::onMakePurchaseError(int code, Text message, WindowsStore::Purchases purchases)
{
    if (notifyAspect<"WindowsPaymentTask.onMakePurchaseError">(this, code, message, purchases))
        return;
    logger.error(Text("ERROR: [") + code + "] :" + message);
    if (code == WindowsStore::kCancelled) {
        completeWithCancel();
        return;
    }
    std::vector<Text> details;
    for (auto& purchase : presentIn(purchases))
        details.push_back(detailsOf(purchase));
    if (details.empty())
        details.push_back(detailsOf(nullptr));
    completeWithStoreFailure(message, details);
}

void WindowsPaymentTask::processLeftPurchase(Ref<WindowsStorePurchase> left)
{
    _purchase = left;
    _productId = left->productId;
    _payload = kept(kPayload, _productId).to<Text>();
    if (!_payload)
        _payload = guessPayload(_productId);

    if (kept(kAccepted, _productId).toBoolean()) {
        WindowsPaymentsService::instance->consume(_productId);
        endFlow();
    } else if (!_payload) {
        log("The shop has no offer for this purchase: it stays with the store. " + purchaseDetails());
        endFlow();
    } else {
        GameSignals::instance->paymentProcessing->dispatch(PaymentType::Purchase);
        validate();
    }
}

void WindowsPaymentTask::destroy()
{
    store().bought->remove({this, &WindowsPaymentTask::onMakePurchaseCompleted});
    store().buyFailed->remove({this, &WindowsPaymentTask::onMakePurchaseError});
}

void WindowsPaymentTask::tellServiceOfEnd() { WindowsPaymentsService::instance->paymentFlowEnded(this); }

// ---- WindowsPaymentTask: at the server ----

void WindowsPaymentTask::validate()
{
    if (notifyAspect<"WindowsPaymentTask.onPurchaseSuccessEventImpl">(this, _purchase))
        return;
    guard("PURCHASE_SUCCEED_EXCEPTION", [this] {
        reportStoreSuccess();
        if (notifyAspect<"WindowsPaymentsService.PurchaseSucceed.start">(named("thiz", this, "purchase", _purchase)))
            return;
        log("Purchase Succeed. Purchase=: " + purchaseDetails());
        if (kept(kPurchaseId, _productId).isNull())
            keep(kPurchaseId, _productId, GUID::create());
        auto payload = PurchaseDeveloperPayload::fromDeveloperPayload(attempt ? createPayload() : _payload);
        auto request = make<MobilePurchaseRequest>(payload->productOfferId, _productId, nullptr,
            "windows-transaction-id", nullptr, payload->roomId, payload->assetName);
        request->putAppendix("purchaseId", kept(kPurchaseId, _productId));
        sendToServer(make<OrvixRPC>("mobileShopFacade", "doWindowsPurchase", request,
            OrvixRPC::Callback(this, &WindowsPaymentTask::onMobilePurchaseServerResponse)));
    });
}

void WindowsPaymentTask::onMobilePurchaseServerResponse(Ref<MobilePurchaseResponse> response)
{
    if (notifyAspect<"WindowsPaymentTask.onMobilePurchaseServerResponse">(this, response))
        return;
    log("Windows Purchase Server Response arrived. success = " + Text::of(response->success));
    if (!response->success) {
        onErrorFromServer("Server Result success=false");
        return;
    }
    keep(kAccepted, _productId, true);
    keep(kPayload, _productId, nullptr);
    turn([this] { WindowsPaymentsService::instance->consume(_productId); });
    completeWithSuccess(response);
}

void WindowsPaymentTask::onErrorFromServer(Text message)
{
    if (!notifyAspect<"WindowsPaymentTask.onErrorFromServer">(this, message))
        StorePaymentTask::onErrorFromServer(message);
}

Text WindowsPaymentTask::detailsOf(Ref<WindowsStorePurchase> purchase)
{
    if (!purchase)
        return "<Null Purchase>";
    return "Purchase Details: " + purchase->productId + ", quantity=" + purchase->quantity
        + ", active=" + Text::of(purchase->active);
}
