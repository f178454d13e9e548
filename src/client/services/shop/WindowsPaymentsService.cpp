/*
 * Sets up the store once, collects the purchases that are still in the account, and gives each to
 * a task when no other task is running. The list of products makes the service ready to sell and
 * starts the query for purchases, whose answer fills _leftPurchases. After the server has accepted
 * a purchase, consume() takes it out of that list, and the store's confirmation clears its saved
 * id and mark. These data are in cookies, because they must outlast the run of the application.
 */
#include "services/shop/WindowsPaymentsService.h"

#include "common/persistent/HostCookieManager.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ListSearch.h"
#include "platform/log/Log.h"
#include "pm/shop/PaymentAttempt.h"
#include "services/shop/WindowsPaymentTask.h"
#include "starpak/definition/starscript/SharedMap.h"

static constinit Log logger(WindowsPaymentsService::record);

static WindowsStore& store() { return WindowsStore::the(); }

// ---- What the device keeps of a product's purchase, until the store has consumed it ----

Value WindowsPaymentsService::kept(const char* what, const Text& productId)
{
    // The name is the beginning plus the product id, so "coins5" has its payload in
    // "WindowsPayment_coins5". There is room for one purchase of each product at a time.
    return HostCookieManager::getAppCookie()->read(what + productId);
}

void WindowsPaymentsService::keep(const char* what, const Text& productId, const Value& value)
{
    // Writes only if the value changes. Clearing something that isn't saved compares null with
    // null and writes nothing.
    if (kept(what, productId) != value)
        HostCookieManager::getAppCookie()->write(what + productId, value);
}

void WindowsPaymentsService::forgetPurchase(const Text& productId)
{
    // The payload isn't touched here. An accepted purchase has already cleared it, and askStore()
    // overwrites it when no purchase id is saved.
    keep(kPurchaseId, productId, nullptr);
    keep(kAccepted, productId, nullptr);
}

// ---- Setting up ----

void WindowsPaymentsService::init(Ref<List<Text>> ids)
{
    if (!beginInit(ids))
        return;
    // Tasks reach the service through this field, so it must be set before the store can report
    // any purchase.
    instance = this;
    setup();
}

void WindowsPaymentsService::setup()
{
    if (notifyAspect<"WindowsPaymentsService.setup.start">(this))
        return;
    // Without a supported store, initialized stays false, and purchaseProduct() refuses each
    // attempt.
    if (!store().isSupported()) {
        logger.info("The store is not supported on this device");
        return;
    }
    logger.info("The store's version: {0}", store().version());
    // The listeners are added before setUp() and the first query, so that no early answer is lost.
    // Only the two for products are removed later.
    store().productsLoaded->add(this, &WindowsPaymentsService::onGetProductsCompleted);
    store().productsFailed->add(this, &WindowsPaymentsService::onGetProductsError);
    store().purchasesLoaded->add(this, &WindowsPaymentsService::onGetPurchasesCompleted);
    store().purchasesFailed->add(this, &WindowsPaymentsService::onGetPurchasesError);
    store().bought->add(this, &WindowsPaymentsService::onBought);
    store().consumed->add(this, &WindowsPaymentsService::onConsumed);
    store().consumeFailed->add(this, &WindowsPaymentsService::onConsumeFailed);
    store().logged->add(this, &WindowsPaymentsService::onLog);
    store().debugLogged->add(this, &WindowsPaymentsService::onDebugLog);
    logger.info("Calling SETUP");
    bool isSetUp = store().setUp();
    logger.info("Called SETUP. setupSuccess = {0}", isSetUp);
    getProducts();
    notifyAspect<"WindowsPaymentsService.setup.after">(this);
}

void WindowsPaymentsService::getProducts()
{
    if (notifyAspect<"WindowsPaymentsService.getProducts.before">(this))
        return;
    logger.info("Asking the store for {0} products: {1}", productIds->size(), productIds->toString());
    store().queryProducts(productIds);
    notifyAspect<"WindowsPaymentsService.getProducts.after">(this);
}

void WindowsPaymentsService::onGetProductsCompleted(WindowsStore::Products products)
{
    if (notifyAspect<"WindowsPaymentsService.onGetProductsCompleted">(this, products))
        return;
    // Only the first list of products counts, so that a later one doesn't announce the service
    // again.
    store().productsLoaded->remove(this, &WindowsPaymentsService::onGetProductsCompleted);
    store().productsFailed->remove(this, &WindowsPaymentsService::onGetProductsError);
    for (auto& product : presentIn(products))
        logger.info("Received product with id:{0}, title:{1}, price:{2}, description: {3}, toString={4}", product->id,
            product->title, product->priceText, product->description, product->toString());
    // This is set before the hook and the script are told, so that a purchase which they start
    // isn't refused.
    initialized = true;
    logger.info("initialized = true");
    if (notifyAspect<"WindowsPaymentsService.initialized">(named("thiz", this)))
        return;
    SharedMap::invoke("PaymentsService.initialized");
    getPruchasesOnInit();
}

void WindowsPaymentsService::onGetProductsError(int code, Text message)
{
    // The listeners for products stay, so a list that arrives later still completes the setup.
    logger.error("ERROR: [{0}] : {1}", code, message);
}

void WindowsPaymentsService::onLog(Text text)
{
    if (!notifyAspect<"WindowsPaymentsService.onLog">(this, text))
        logger.info("Store log: {0}", text);
}

void WindowsPaymentsService::onDebugLog(Text text)
{
    if (!notifyAspect<"WindowsPaymentsService.onDebugLog">(this, text))
        logger.info("Store debug log: {0}", text);
}

// ---- Pending purchases ----

void WindowsPaymentsService::getPruchasesOnInit()
{
    if (notifyAspect<"WindowsPaymentsService.getPruchasesOnInit">(this))
        return;
    logger.info("getPruchasesOnInit - start");
    bool isTaken = store().queryPurchases();
    logger.info("getPruchasesOnInit - Called. response={0}", isTaken);
    notifyAspect<"WindowsPaymentsService.getPruchasesOnInit.after">(this);
}

// A restart or another purchase can have ended the task that waited for this one.
void WindowsPaymentsService::onBought(WindowsStore::Purchases purchases)
{
    // This listener is called beside the one of the task. If the current task is for product A and
    // the store reports A, the task handles it. If only B is reported, the purchases are loaded
    // again, so that B becomes a pending one.
    auto task = as<WindowsPaymentTask>(paymentTask);
    if (!task || !firstIn(purchases, [&](auto& purchase) { return purchase.productId == task->productId(); }))
        getPruchasesOnInit();
}

void WindowsPaymentsService::leavePending(Ref<StorePaymentTask> task)
{
    // The purchase is null until the store has reported the payment, so a task that was still
    // waiting for the store leaves nothing behind.
    auto purchase = as<WindowsPaymentTask>(task)->purchase();
    // The store is already consuming an accepted purchase.
    if (purchase && !kept(kAccepted, purchase->productId).toBoolean())
        _leftPurchases->push(purchase);
}

void WindowsPaymentsService::onGetPurchasesCompleted(WindowsStore::Purchases purchases)
{
    if (notifyAspect<"WindowsPaymentsService.onGetPurchasesCompleted">(this, purchases))
        return;
    for (auto& purchase : presentIn(purchases))
        logger.info("In the account: {0}", WindowsPaymentTask::detailsOf(purchase));
    // The answer replaces the whole list, including what leavePending() has added. If A and B are
    // for sale and only A is active, the id and mark of B are cleared below. While a task is
    // running nothing is cleared, because it may need these data.
    _leftPurchases = allIn(purchases, [](auto& purchase) { return purchase.active; });
    // The application can have ended before it knew that the store had consumed a purchase.
    if (!paymentTask)
        for (Text productId : productIds)
            if (!firstIn(_leftPurchases, [&](auto& left) { return left.productId == productId; }))
                forgetPurchase(productId);
    becomeReadyForPending();
}

void WindowsPaymentsService::onGetPurchasesError(int code, Text message)
{
    if (!notifyAspect<"WindowsPaymentsService.onGetPurchasesError">(this, code, message))
        logger.error("onGetPurchasesError: [{0}] {1}", code, message);
}

void WindowsPaymentsService::processPendingPurchases()
{
    // Takes one purchase for each call. When its task ends, paymentFlowEnded() clears paymentTask
    // and comes back here for the next one.
    if (_leftPurchases->isEmpty() || paymentTask)
        return;
    auto task = make<WindowsPaymentTask>();
    // The task must be current before it starts, because processLeftPurchase() can end it at once,
    // and paymentFlowEnded() compares it with the current task.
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
    // A new purchase doesn't wait for a running task, as a pending one does, but takes its place.
    auto task = make<WindowsPaymentTask>();
    makeCurrent(task);
    task->startPurchase(attempt);
}

void WindowsPaymentsService::consume(Text storeProductId)
{
    // The list can contain this purchase if it was loaded while the player was buying.
    _leftPurchases = allIn(_leftPurchases, [&](auto& left) { return left.productId != storeProductId; });
    logger.info("Consume Purchase. storeProductId={0}", storeProductId);
    // The entry is added before the call, so that an immediate answer finds it. If the store
    // doesn't take the request, the entry must go again, or the next answer would be matched with
    // the wrong product.
    _beingConsumed->push(storeProductId);
    bool isTaken = store().consume(storeProductId);
    if (!isTaken)
        _beingConsumed->remove(storeProductId);
    logger.info("Consumed Purchase. response={0}", isTaken);
}

void WindowsPaymentsService::onConsumed()
{
    logger.info("WindowsPayment consumePurchase Succeed");
    // The answer belongs to the oldest entry. If A and B are waiting, the first answer clears the
    // data of A and the second those of B.
    if (!_beingConsumed->isEmpty())
        forgetPurchase(_beingConsumed->shift());
}

void WindowsPaymentsService::onConsumeFailed(int code, Text message)
{
    logger.error("WindowsPayment consumeFailed billingEvent=ERROR: [{0}] :{1}", code, message);
    // The entry goes, so that later answers still match, but the saved data stay. With the
    // accepted mark, a later task can repeat the consumption without asking the server.
    if (!_beingConsumed->isEmpty())
        _beingConsumed->shift();
}
