#include "services/shop/MobilePaymentsService.h"

#include "Brand.h"
#include "GameSignals.h"
#include "OrvixEnvironment.h"
#include "Platform.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/persistent/HostCookieManager.h"
#include "common/retry/RetryManager.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/HostVarsManager.h"
#include "common/utils/ListSearch.h"
#include "common/utils/TimeoutHelper.h"
#include "data/redshift/RedshiftEvent.h"
#include "data/shop/ProductOffer.h"
#include "data/shop/StoreProductsHelper.h"
#include "platform/clock/Timers.h"
#include "platform/log/Log.h"
#include "pm/ClientActivityPm.h"
#include "pm/PlayerLoggingPm.h"
#include "pm/RedshiftEventPm.h"
#include "pm/shop/PaymentAttempt.h"
#include "rpc/OrvixRPC.h"
#include "runtime/Turn.h"
#include "services/shop/MobilePaymentTask.h"
#include "services/shop/PaymentType.h"
#include "services/shop/PurchaseRecords.h"
#include "starpak/definition/starscript/SharedMap.h"

static constinit Log logger(MobilePaymentsService::record);

static constexpr int kMostFailedQueries = 3;
// In milliseconds.
static constexpr int kQueryDelay = 1000, kTimeToFinish = 1000;
static constexpr const char* kCookiePrefix = "MobilePayment_";

static PhoneStore& store() { return PhoneStore::the(); }

static bool isOnAndroid()
{
    if (Platform::current->isAndroidOrIos())
        return Platform::current->isAndroid();
    Text text = "Shop service not supported for OS";
    logger.error(text);
    throw Error(text);
}

static Text storeName() { return isOnAndroid() ? "googleplay" : "appstore"; }
static bool isPaid(const PhoneStorePurchase& purchase) { return purchase.transactionState == "purchased"; }

static bool isUndecided(const PhoneStorePurchase& purchase)
{
    return purchase.transactionState == "purchasing" || purchase.transactionState == "deferred";
}

static void report(const Text& error)
{
    logger.error(error);
    ClientActivityPm::staticLogClientError(error);
}

// ---- Setting up ----

void MobilePaymentsService::init(Ref<List<Text>> ids)
{
    if (notifyAspect<"MobilePaymentsService.init">(this, ids))
        return;
    if (beginInit(ids)) {
        instance = this;
        productIdsToRetrieveFromStore = productIds->copy();
        setup();
    } else if (_queryTimeoutId != 0) {
        // A restart has dropped its timer.
        getProducts();
    }
}

void MobilePaymentsService::listenToStore()
{
    store().setUpCompleted->add({this, &MobilePaymentsService::onSetupSuccess});
    store().setUpFailed->add({this, &MobilePaymentsService::onSetupFailure});
    store().purchasesUpdated->add([](PhoneStore::Purchases purchases) {
        for (auto& purchase : presentIn(purchases))
            logger.info("Purchase updated. " + MobilePaymentTask::detailsOf(purchase));
    });
    store().purchaseFailed->add(
        [](Text code, Text message) { logger.info("Purchase failed: [" + code + "] " + message); });
    store().noted->add([](Text note) { logger.info(note); });
}

void MobilePaymentsService::setup()
{
    if (notifyAspect<"MobilePaymentsService.setup">(this))
        return;
    if (++setupTryCount == 1)
        listenToStore();
    logger.info(Text("Setting the store up. setupTryCount=") + setupTryCount);
    store().choose(storeName());
    store().setUp(isOnAndroid() ? billingKey() : nullptr);
}

Text MobilePaymentsService::billingKey()
{
    Text brand = Brand::current->lowerCasedProgramName(), environment = OrvixEnvironment::current->name();
    if (OrvixEnvironment::current == OrvixEnvironment::Staging_QA)
        DebugMessagePopup::showSmallPopup("No billingKey for brand=" + brand + " environment=" + environment, 0, true);
    return HostVarsManager::getString("billingKey." + brand + "." + environment.toLower(), "");
}

void MobilePaymentsService::onSetupSuccess()
{
    if (notifyAspect<"MobilePaymentsService.onSetupSuccess">(this))
        return;
    logger.info("The store is set up");
    getProducts();
}

void MobilePaymentsService::onSetupFailure(Text errorCode, Text message)
{
    if (notifyAspect<"MobilePaymentsService.onSetupFailure">(this, errorCode, message))
        return;
    report("#MOBILE_PAYMENT_SETUP_FAILED#_errorCode=" + errorCode + ", message=" + message
        + ", setupTryCount=" + setupTryCount);
    if (setupTryCount > MAX_SETUP_TRIES)
        return;
    // This timer outlives a restart, as the service does.
    Timers::the().setTimeout({this, &MobilePaymentsService::setup}, setupErrorSleepTime);
    setupErrorSleepTime *= 2;
}

// ---- Prices ----

void MobilePaymentsService::getProducts()
{
    TimeoutHelper::clearTimeoutById(std::exchange(_queryTimeoutId, 0));
    if (notifyAspect<"MobilePaymentsService.getProducts">(this))
        return;
    store().productsLoaded->add({this, &MobilePaymentsService::onProductsLoadCompleted});
    store().productsFailed->add({this, &MobilePaymentsService::onProductsFailed});
    store().productInvalid->add({this, &MobilePaymentsService::onProductInvalid});
    auto batch = productIdsToRetrieveFromStore->slice(0, GET_PRODUCTS_MAX_BULK_SIZE);
    logger.info("Asking the store for " + batch->toString());
    store().queryProducts(batch);
}

void MobilePaymentsService::onProductsLoadCompleted(PhoneStore::Products products)
{
    if (notifyAspect<"MobilePaymentsService.onProductsLoadCompleted">(this, products))
        return;
    for (auto& product : presentIn(products)) {
        logger.info("Received product " + product->id + ", " + product->title + ", " + product->priceText);
        StoreProductsHelper::instance()->addProductPrice(make<StoreProduct>(
            product->id, product->price, product->priceText, product->currencyCode, product->currencySymbol));
    }
    productIdsToRetrieveFromStore = productIdsToRetrieveFromStore->slice(GET_PRODUCTS_MAX_BULK_SIZE);
    if (!productIdsToRetrieveFromStore->isEmpty()) {
        getProducts();
        return;
    }
    if (std::exchange(initialized, true) || notifyAspect<"PaymentsService.initialized">(named("thiz", this)))
        return;
    SharedMap::invoke("PaymentsService.initialized");
    collectPendingPurchases();
}

void MobilePaymentsService::onProductsFailed(Text errorCode, Text message)
{
    logger.error("The store's products did not come: [" + errorCode + "] " + message);
    if (++getProductsFailCount < kMostFailedQueries)
        _queryTimeoutId = TimeoutHelper::invokeLater({this, &MobilePaymentsService::getProducts}, kQueryDelay);
}

void MobilePaymentsService::onProductInvalid(Text errorCode, Text message)
{
    report("#MOBILE_PAYMENT_INVALID_PRODUCT#_errorCode=" + errorCode + ", message=" + message);
}

// ---- What earlier runs have left ----

void MobilePaymentsService::collectPendingPurchases()
{
    if (Platform::current->isIOS()) {
        takePendingPurchases(store().pendingPurchases());
    } else if (store().canGetPurchases()) {
        store().purchasesLoaded->add({this, &MobilePaymentsService::getPurchasesCompleteHandler});
        store().purchasesFailed->add({this, &MobilePaymentsService::getPurchasesFailedHandler});
        store().getPurchases();
    } else {
        logger.info("Getting purchases is not supported");
        readyToProcessPendingPurchases = true;
    }
}

void MobilePaymentsService::stopListeningToPurchases()
{
    store().purchasesLoaded->remove({this, &MobilePaymentsService::getPurchasesCompleteHandler});
    store().purchasesFailed->remove({this, &MobilePaymentsService::getPurchasesFailedHandler});
}

void MobilePaymentsService::getPurchasesCompleteHandler(PhoneStore::Purchases purchases)
{
    if (notifyAspect<"MobilePaymentsService.getPurchasesCompleteHandler">(this, purchases))
        return;
    stopListeningToPurchases();
    takePendingPurchases(purchases);
}

void MobilePaymentsService::getPurchasesFailedHandler(Text errorCode, Text message)
{
    logger.error("The store's purchases did not come: [" + errorCode + "] " + message);
    readyToProcessPendingPurchases = true;
    stopListeningToPurchases();
}

void MobilePaymentsService::takePendingPurchases(PhoneStore::Purchases purchases)
{
    for (auto& purchase : presentIn(purchases))
        addPendingPurchase(purchase);
    if (int count = pendingPurchases->size(); count > 0) {
        PlayerLoggingPm::instance()->logEvent(Text("Mobile Payment - Has ") + count + " Pending Purchases ", "payment");
        if (auto analysts = RedshiftEventPm::instance)
            analysts->logEvent(make<RedshiftEvent>("mobile_payment_pending_purchases")->logNumber(count));
    }
    becomeReadyForPending();
}

void MobilePaymentsService::addPendingPurchase(Ref<PhoneStorePurchase> purchase)
{
    auto isSame = [&](auto& other) { return other.transactionId && other.transactionId == purchase->transactionId; };
    auto task = as<MobilePaymentTask>(paymentTask);
    if (!firstIn(pendingPurchases, isSame) && !(task && task->purchase() && isSame(*task->purchase())))
        pendingPurchases->push(purchase);
}

void MobilePaymentsService::processPendingPurchasesWhenReady()
{
    if (!notifyAspect<"MobilePaymentsService.processPendingPurchasesWhenReady">(this))
        StorePaymentsService::processPendingPurchasesWhenReady();
}

void MobilePaymentsService::processPendingPurchases()
{
    if (notifyAspect<"MobilePaymentsService.processPendingPurchases">(this))
        return;
    logger.info(Text("Pending purchases: ") + pendingPurchases->size());
    if (pendingPurchases->isEmpty() || paymentTask)
        return;
    if (auto task = createPurchaseTask())
        task->processPendingPurchase(pendingPurchases->shift());
}

// ---- Tasks ----

void MobilePaymentsService::purchaseProduct(Ref<PaymentAttempt> attempt)
{
    if (notifyAspect<"MobilePaymentsService.purchaseProduct">(this, attempt))
        return;
    if (!initialized)
        completePaymentWithError(attempt, "SERVICE_NOT_INITIALIZED", "MobilePaymentsService not initialized!");
    else if (auto task = createPurchaseTask())
        task->startPurchase(attempt);
}

Ref<MobilePaymentTask> MobilePaymentsService::createPurchaseTask()
{
    if (!notifyAspect<"MobilePaymentsService.createPurchaseTask">(this))
        makeCurrent(make<MobilePaymentTask>());
    return as<MobilePaymentTask>(paymentTask);
}

void MobilePaymentsService::paymentFlowEnded(Ref<StorePaymentTask> task)
{
    if (!notifyAspect<"MobilePaymentsService.paymentFlowEnded">(this, task))
        StorePaymentsService::paymentFlowEnded(task);
}

void MobilePaymentsService::completePaymentWithError(Ref<PaymentAttempt> attempt, Text code, Text description)
{
    if (!notifyAspect<"MobilePaymentsService.completePaymentWithError">(this, attempt, code, description))
        refuse(attempt, "#MOBILE_PAYMENT_FAILED__", code, description);
}

// ---- MobilePaymentTask: at the store ----

void MobilePaymentTask::startPurchase(Ref<PaymentAttempt> paymentAttempt)
{
    begin(paymentAttempt, [this] { askStore(); });
}

void MobilePaymentTask::askStore()
{
    auto offer = attempt->product;
    auto request = make<Record>(std::initializer_list<Record::Entry>{
        {"productId", isOnAndroid() ? offer->googlePlayProductId : offer->appStoreProductId}, {"quantity", 1},
        {"developerPayload", createPayload()}});
    log("Purchase Request::: productId=" + request->get("productId").toText()
        + ", developerPayload=" + request->get("developerPayload").toText());
    if (notifyAspect<"PaymentsService.makePurchase.before">(named("thiz", this, "purchaseRequest", request)))
        return;

    _awaitedProductId = request->get("productId").to<Text>();
    _payload = request->get("developerPayload").to<Text>();
    saveCookie(_awaitedProductId, _payload);
    store().purchasesUpdated->add({this, &MobilePaymentTask::onPurchasesUpdated});
    bool isTaken = store().buy(_awaitedProductId, request->get("quantity").toInt(), _payload);
    log("makePurchase. response=" + Text::of(isTaken));
}

void MobilePaymentTask::onPurchasesUpdated(PhoneStore::Purchases purchases)
{
    log("onPurchasesUpdated");
    for (auto& updated : presentIn(purchases)) {
        logForPlayer("onPurchasesUpdated transactionState=" + updated->transactionState);
        if (isUndecided(*updated))
            continue;
        // A store may name no product in what has failed.
        bool isOwn =
            _awaitedProductId && (updated->productId ? updated->productId == _awaitedProductId : !isPaid(*updated));
        if (!isOwn) {
            if (isPaid(*updated))
                MobilePaymentsService::instance->addPendingPurchase(updated);
            continue;
        }
        _awaitedProductId = nullptr;
        if (isPaid(*updated))
            onPurchaseSuccess(updated);
        else if (updated->transactionState == "failed")
            onPurchaseFailed(updated);
        else
            onPurchaseCancelled(updated);
    }
}

void MobilePaymentTask::onPurchaseFailed(Ref<PhoneStorePurchase> failed)
{
    finish(failed);
    completeWithStoreFailure(failed->error, {detailsOf(failed)});
}

void MobilePaymentTask::onPurchaseCancelled(Ref<PhoneStorePurchase> cancelled)
{
    log("Purchase Cancelled. " + detailsOf(cancelled));
    finish(cancelled);
    completeWithCancel();
}

void MobilePaymentTask::processPendingPurchase(Ref<PhoneStorePurchase> pending)
{
    _purchase = pending;
    log("Processing a pending purchase. " + purchaseDetails());
    logForPlayer("Processing Pending Payment. Purhcase State: " + pending->transactionState);
    if (notifyAspect<"PaymentsService.processPendingPurchase.start">(named("thiz", this, "purchase", pending)))
        return;
    if (isUndecided(*pending)) {
        endFlow();
    } else if (isPaid(*pending)) {
        GameSignals::instance->paymentProcessing->dispatch(PaymentType::Purchase);
        _isPending = true;
        validate();
    } else {
        finishAndConsume();
        endFlowLater(kTimeToFinish);
    }
}

void MobilePaymentTask::finish(Ref<PhoneStorePurchase> ended)
{
    log("Finishing " + ended->productId);
    store().finish(ended);
}

void MobilePaymentTask::finishAndConsume()
{
    finish(_purchase);
    if (Platform::current->isIOS())
        return;
    store().consumed->add({this, &MobilePaymentTask::onConsumeSuccessEvent});
    store().consumeFailed->add({this, &MobilePaymentTask::onConsumeFailed});
    store().consume(_purchase);
}

void MobilePaymentTask::onConsumeFailed(Text errorCode, Text message)
{
    logError("consumeFailed: [" + errorCode + "] " + message);
}

void MobilePaymentTask::destroy()
{
    store().purchasesUpdated->remove({this, &MobilePaymentTask::onPurchasesUpdated});
    store().consumed->remove({this, &MobilePaymentTask::onConsumeSuccessEvent});
    store().consumeFailed->remove({this, &MobilePaymentTask::onConsumeFailed});
}

void MobilePaymentTask::tellServiceOfEnd() { MobilePaymentsService::instance->paymentFlowEnded(this); }

// ---- MobilePaymentTask: at the server ----

void MobilePaymentTask::onPurchaseSuccess(Ref<PhoneStorePurchase> paid)
{
    _purchase = paid;
    guard("PURCHASE_SUCCESS_EXCEPTION", [this] { validate(); });
}

void MobilePaymentTask::validate()
{
    guard("PURCHASE_SUCCEED_EXCEPTION", [this] {
        reportStoreSuccess();
        if (notifyAspect<"PaymentsService.PurchaseSucceed.start">(named("thiz", this, "purchase", _purchase)))
            return;
        findPayload();
        log("Purchase Succeed. " + purchaseDetails());
        if (!_payload) {
            logError("The shop has no offer for this purchase: it stays with the store");
            completeWithCancel();
            return;
        }
        auto payload = PurchaseDeveloperPayload::fromDeveloperPayload(_payload);
        auto request = make<MobilePurchaseRequest>(payload->productOfferId, _purchase->productId,
            PaymentsService::scramble(_purchase->receipt), _purchase->transactionId, storeName(), payload->roomId,
            payload->assetName);
        sendToServer(make<OrvixRPC>("mobileShopFacade", "doPurchase", request,
            OrvixRPC::Callback(this, &MobilePaymentTask::onMobilePurchaseServerResponse))
                ->withRetries(RetryType::Prompt));
    });
}

void MobilePaymentTask::findPayload()
{
    if (!_payload && Platform::current->isAndroid())
        _payload = _purchase->developerPayload;
    if (_payload) {
        saveCookie(_purchase->productId, _payload);
        return;
    }
    if ((_payload = readCookie(_purchase->productId)))
        return;
    logForPlayer("Purchase without developerPayload, looking for its offer by the store product");
    count(event("missing_developer_payload"));
    _payload = guessPayload(_purchase->productId);
}

void MobilePaymentTask::onMobilePurchaseServerResponse(Ref<MobilePurchaseResponse> response)
{
    log("Mobile Purchase Server Response arrived. success = " + Text::of(response->success));
    if (!response->success) {
        onErrorFromServer("Server Result success=false");
        return;
    }
    // The player has the coins even if the store fails now: the server knows the purchase when it comes again.
    turn([this] { finishAndConsume(); });
    saveCookie(_purchase->productId, nullptr);
    completeWithSuccess(response);
}

void MobilePaymentTask::saveCookie(Text storeProductId, Text payload)
{
    HostCookieManager::getAppCookie()->write(kCookiePrefix + storeProductId, payload);
    logForPlayer("Saving Payment to Cookie. storeProductId=" + storeProductId + ", developerPayload=" + payload);
}

Text MobilePaymentTask::readCookie(Text storeProductId)
{
    Text payload = HostCookieManager::getAppCookie()->read(kCookiePrefix + storeProductId).to<Text>();
    logForPlayer("Retrieved Payment cookie. storeProductId=" + storeProductId + ", developerPayload=" + payload);
    return payload;
}

Text MobilePaymentTask::detailsOf(Ref<PhoneStorePurchase> purchase, bool isPending)
{
    if (!purchase)
        return "<Null Purchase>";
    return "Purchase Details: " + purchase->productId + ", quantity=" + purchase->quantity
        + ", state=" + purchase->transactionState + ", error=" + purchase->error
        + ", currentPurchaseIsPending=" + Text::of(isPending) + " , transactionId=" + purchase->transactionId
        + ", developerPayload=" + purchase->developerPayload;
}
