/*
 * Runs the phone's store from set-up to the hand-over of single purchases. init() leads to
 * setup(), whose success starts getProducts(); prices are then requested batch by batch, and the
 * last answer marks the service as initialized and collects purchases that were left over. The
 * queue pendingPurchases is filled from that collection, from store updates and from tasks that
 * are given up, and is worked off one purchase at a time while no paymentTask is current. Many
 * steps first call notifyAspect(), and a true result means that a script has taken the step over.
 */
#include "services/shop/MobilePaymentsService.h"

#include "Brand.h"
#include "OrvixEnvironment.h"
#include "Platform.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/HostVarsManager.h"
#include "common/utils/ListSearch.h"
#include "common/utils/TimeoutHelper.h"
#include "data/redshift/RedshiftEvent.h"
#include "data/shop/StoreProductsHelper.h"
#include "platform/clock/Timers.h"
#include "platform/log/Log.h"
#include "pm/ClientActivityPm.h"
#include "pm/PlayerLoggingPm.h"
#include "pm/RedshiftEventPm.h"
#include "pm/shop/PaymentAttempt.h"
#include "services/shop/MobilePaymentTask.h"
#include "starpak/definition/starscript/SharedMap.h"

static constinit Log logger(MobilePaymentsService::record);

static constexpr int kMostFailedQueries = 3;
static constexpr int kQueryDelayMs = 1000;

static PhoneStore& store() { return PhoneStore::the(); }

bool MobilePaymentsService::isOnAndroid()
{
    if (Platform::current->isAndroidOrIos())
        return Platform::current->isAndroid();
    Text text = "Shop service not supported for OS";
    logger.error("{0}", text);
    throw Error(text);
}

static void report(const Text& error)
{
    logger.error("{0}", error);
    ClientActivityPm::staticLogClientError(error);
}

// ---- Setting up ----

void MobilePaymentsService::init(Ref<List<Text>> ids)
{
    if (notifyAspect<"MobilePaymentsService.init">(this, ids))
        return;
    // When beginInit() returns false, the set-up isn't repeated. What can still be outstanding is
    // a price query whose timer was lost, which a _queryTimeoutId other than 0 shows.
    if (beginInit(ids)) {
        instance = this;
        // This list gets shorter with each answered batch, while productIds keeps the full set.
        productIdsToRetrieveFromStore = productIds->copy();
        setup();
    } else if (_queryTimeoutId != 0) {
        // The restart has removed the timer for this.
        getProducts();
    }
}

void MobilePaymentsService::listenToStore()
{
    store().setUpCompleted->add(this, &MobilePaymentsService::onSetupSuccess);
    store().setUpFailed->add(this, &MobilePaymentsService::onSetupFailure);
    store().purchasesUpdated->add(this, &MobilePaymentsService::onPurchasesUpdated);
    // A failure is only logged here and paymentTask is left alone.
    store().purchaseFailed->add(
        [](Text code, Text message) { logger.info("Purchase failed: [{0}] {1}", code, message); });
    store().noted->add([](Text note) { logger.info("{0}", note); });
}

void MobilePaymentsService::setup()
{
    if (notifyAspect<"MobilePaymentsService.setup">(this))
        return;
    // setup() also runs for each retry, but the listeners stay on the store's signals, so they are
    // added on the first try alone.
    if (++setupTryCount == 1)
        listenToStore();
    logger.info("Setting the store up. setupTryCount={0}", setupTryCount);
    store().choose(storeName());
    // Only Android needs the key; on iOS the store is set up with null.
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
    // The count includes the first try, so failures 1 to 5 each schedule another try and the sixth
    // gives up, after one try and five repeats.
    if (setupTryCount > MAX_SETUP_TRIES)
        return;
    // Unlike other timers, this one must continue after a restart.
    Timers::the().setTimeout({this, &MobilePaymentsService::setup}, setupErrorSleepTime);
    // Doubled after the timer has been set, so the waits are 1000, 2000, 4000, 8000 and 16000 ms.
    setupErrorSleepTime *= 2;
}

// ---- Prices ----

void MobilePaymentsService::getProducts()
{
    // This call replaces a scheduled repeat. Resetting the id to 0 also tells init() that no
    // repeat is outstanding, otherwise a later restart would send another query.
    TimeoutHelper::clearTimeoutById(std::exchange(_queryTimeoutId, 0));
    if (notifyAspect<"MobilePaymentsService.getProducts">(this))
        return;
    store().productsLoaded->add(this, &MobilePaymentsService::onProductsLoadCompleted);
    store().productsFailed->add(this, &MobilePaymentsService::onProductsFailed);
    store().productInvalid->add(this, &MobilePaymentsService::onProductInvalid);
    // The ids stay in the list until the store has answered, so a repeat after a failure asks for
    // the same batch. With 45 ids the batches hold 20, 20 and 5.
    auto batch = productIdsToRetrieveFromStore->slice(0, GET_PRODUCTS_MAX_BULK_SIZE);
    logger.info("Asking the store for {0}", batch->toString());
    store().queryProducts(batch);
}

void MobilePaymentsService::onProductsLoadCompleted(PhoneStore::Products products)
{
    if (notifyAspect<"MobilePaymentsService.onProductsLoadCompleted">(this, products))
        return;
    for (auto& product : presentIn(products)) {
        logger.info("Received product {0}, {1}, {2}", product->id, product->title, product->priceText);
        StoreProductsHelper::instance()->addProductPrice(make<StoreProduct>(
            product->id, product->price, product->priceText, product->currencyCode, product->currencySymbol));
    }
    // The whole batch is dropped, including ids for which the store returned no product, so they
    // aren't requested again.
    productIdsToRetrieveFromStore = productIdsToRetrieveFromStore->slice(GET_PRODUCTS_MAX_BULK_SIZE);
    if (!productIdsToRetrieveFromStore->isEmpty()) {
        getProducts();
        return;
    }
    // The flag is set before anyone is notified, so listeners already find the service
    // initialized. If the store reports products again later, the old value is true and the
    // pending purchases aren't collected a second time.
    if (std::exchange(initialized, true) || notifyAspect<"PaymentsService.initialized">(named("thiz", this)))
        return;
    SharedMap::invoke("PaymentsService.initialized");
    collectPendingPurchases();
}

void MobilePaymentsService::onProductsFailed(Text errorCode, Text message)
{
    logger.error("Could not load the store's products: [{0}] {1}", errorCode, message);
    // The count isn't reset by a success, so it covers all batches together: the first two
    // failures schedule a repeat and the third doesn't. The service then stays uninitialized and
    // purchaseProduct() refuses attempts.
    if (++getProductsFailCount < kMostFailedQueries)
        _queryTimeoutId = TimeoutHelper::invokeLater({this, &MobilePaymentsService::getProducts}, kQueryDelayMs);
}

void MobilePaymentsService::onProductInvalid(Text errorCode, Text message)
{
    // An invalid product is only reported. It doesn't count as a failed query, and the batch stays
    // in the list until onProductsLoadCompleted() removes it.
    report("#MOBILE_PAYMENT_INVALID_PRODUCT#_errorCode=" + errorCode + ", message=" + message);
}

// ---- Pending purchases: an earlier run has left them, or nobody waited when the store reported the payment ----

void MobilePaymentsService::onPurchasesUpdated(PhoneStore::Purchases purchases)
{
    for (auto& purchase : presentIn(purchases)) {
        logger.info("Purchase updated. {0}", MobilePaymentTask::detailsOf(purchase));
        // Read anew for each purchase, so that a change of the current task during the loop is
        // taken into account.
        auto task = as<MobilePaymentTask>(paymentTask);
        // The current task has the first claim. A purchase that it isn't waiting for is queued
        // only if it is paid; other states are just logged.
        if (!(task && task->onPurchaseUpdated(purchase)) && MobilePaymentTask::isPaid(*purchase))
            addPendingPurchase(purchase);
    }
    continueWithPending();
}

// Queues the purchase of a task that is given up, provided that the store has reported it as paid.
// The task must no longer be in unfinishedTasks by then, otherwise addPendingPurchase() finds the
// transaction id there and drops the purchase.
void MobilePaymentsService::leavePending(Ref<StorePaymentTask> task)
{
    if (auto purchase = as<MobilePaymentTask>(task)->purchase(); purchase && MobilePaymentTask::isPaid(*purchase))
        addPendingPurchase(purchase);
}

// On iOS the store hands the list over directly. Otherwise it answers through one of two signals,
// so the service becomes ready only when that answer arrives.
void MobilePaymentsService::collectPendingPurchases()
{
    if (Platform::current->isIOS()) {
        takePendingPurchases(store().pendingPurchases());
    } else if (store().canGetPurchases()) {
        store().purchasesLoaded->add(this, &MobilePaymentsService::getPurchasesCompleteHandler);
        store().purchasesFailed->add(this, &MobilePaymentsService::getPurchasesFailedHandler);
        store().getPurchases();
    } else {
        logger.info("Getting purchases is not supported");
        // No answer will follow in this case, so the service is ready at once with whatever
        // onPurchasesUpdated() has queued.
        readyToProcessPendingPurchases = true;
    }
}

void MobilePaymentsService::stopListeningToPurchases()
{
    store().purchasesLoaded->remove(this, &MobilePaymentsService::getPurchasesCompleteHandler);
    store().purchasesFailed->remove(this, &MobilePaymentsService::getPurchasesFailedHandler);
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
    logger.error("Could not load the store's purchases: [{0}] {1}", errorCode, message);
    // A failed request must not hold back purchases that reach the queue in another way, so the
    // service counts as ready all the same.
    readyToProcessPendingPurchases = true;
    stopListeningToPurchases();
}

void MobilePaymentsService::takePendingPurchases(PhoneStore::Purchases purchases)
{
    // Purchases are taken in any state here, whereas onPurchasesUpdated() queues only paid ones.
    for (auto& purchase : presentIn(purchases))
        addPendingPurchase(purchase);
    // The count covers the whole queue, including purchases that were added before this list
    // arrived.
    if (int count = pendingPurchases->size(); count > 0) {
        PlayerLoggingPm::instance()->logEvent(Text("Mobile Payment - Has ") + count + " Pending Purchases ", "payment");
        if (auto analysts = RedshiftEventPm::instance)
            analysts->logEvent(make<RedshiftEvent>("mobile_payment_pending_purchases")->logNumber(count));
    }
    becomeReadyForPending();
}

void MobilePaymentsService::addPendingPurchase(Ref<PhoneStorePurchase> purchase)
{
    Text id = purchase->transactionId;
    // A report that the purchase isn't approved yet can come before or after the one that it is, so both are kept.
    auto isSame = [&](auto& other) {
        // Two purchases without an id are never the same, so neither hides the other.
        return id && other.transactionId == id && other.transactionState == purchase->transactionState;
    };
    auto handlesIt = [&](auto& task) {
        // The cast to a reference throws if the task has another type, so unfinishedTasks of this
        // service may hold only MobilePaymentTask objects. Its purchase is null as long as the
        // store hasn't reported one.
        auto handled = dynamic_cast<MobilePaymentTask&>(task).purchase();
        return handled && isSame(*handled);
    };
    // Skips what is already queued, being handled by a task, or accepted by the server. For
    // example, "A" as pending and "A" as purchased are both queued, but a second "A" as purchased
    // isn't. Once "A" has been accepted, it is skipped in every state.
    if (!firstIn(pendingPurchases, isSame) && !firstIn(unfinishedTasks, handlesIt)
        && !(id && _acceptedTransactionIds->contains(id)))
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
    logger.info("Pending purchases: {0}", pendingPurchases->size());
    // While a task is current, the queue just waits.
    if (pendingPurchases->isEmpty() || paymentTask)
        return;
    // The task is created before the purchase leaves the queue, so nothing is lost if a script
    // prevents the creation.
    if (auto task = createPurchaseTask())
        task->processPendingPurchase(pendingPurchases->shift());
}

// ---- Tasks ----

void MobilePaymentsService::purchaseProduct(Ref<PaymentAttempt> attempt)
{
    if (notifyAspect<"MobilePaymentsService.purchaseProduct">(this, attempt))
        return;
    // Attempts are refused until the last batch of prices has been answered. No task exists at
    // this point, so the attempt is refused directly.
    if (!initialized)
        completePaymentWithError(attempt, "SERVICE_NOT_INITIALIZED", "MobilePaymentsService not initialized!");
    else if (auto task = createPurchaseTask())
        task->startPurchase(attempt);
}

Ref<MobilePaymentTask> MobilePaymentsService::createPurchaseTask()
{
    if (!notifyAspect<"MobilePaymentsService.createPurchaseTask">(this))
        makeCurrent(make<MobilePaymentTask>());
    // Read from paymentTask and not from the new object, so a script that takes this step over
    // decides through that field what the caller gets.
    return as<MobilePaymentTask>(paymentTask);
}

void MobilePaymentsService::paymentFlowEnded(Ref<StorePaymentTask> task)
{
    if (!notifyAspect<"MobilePaymentsService.paymentFlowEnded">(this, task))
        StorePaymentsService::paymentFlowEnded(task);
}

void MobilePaymentsService::completePaymentWithError(Ref<PaymentAttempt> attempt, Text code, Text description)
{
    // The prefix matches the one in StorePaymentTask::completeWithError(), so refused attempts and
    // failed tasks are reported alike.
    if (!notifyAspect<"MobilePaymentsService.completePaymentWithError">(this, attempt, code, description))
        refuse(attempt, "#MOBILE_PAYMENT_FAILED__", code, description);
}
