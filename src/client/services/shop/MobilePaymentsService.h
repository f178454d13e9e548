#pragma once

#include "platform/extensions/PhoneStore.h"
#include "services/shop/StorePaymentsService.h"

class MobilePaymentTask;

// Sells through the store of an Android or iOS device. It sets up the store, asks for the local prices, and collects
// purchases that were paid, but never confirmed by the server.
//
// The Android store's public key is the launch value "billingKey.<edition>.<environment>", all in lower case.
class MobilePaymentsService : public StorePaymentsService {
    CLASS()
public:
    // The running service. Null until a service has been started.
    static inline Ref<MobilePaymentsService> instance;
    // How many times a failed set-up is repeated.
    static constexpr int MAX_SETUP_TRIES = 5;
    static constexpr int GET_PRODUCTS_MAX_BULK_SIZE = 20;
    PROPERTY static Text ORVIX_PREFIX() { return PaymentsService::receiptPrefix(); }

    void init(Ref<List<Text>> ids) override;
    void purchaseProduct(Ref<PaymentAttempt> attempt) override;
    void processPendingPurchasesWhenReady() override;
    void paymentFlowEnded(Ref<StorePaymentTask> task) override;
    // Called when the server has accepted a purchase. The store can report it again until it has consumed it.
    void onAccepted(Ref<PhoneStorePurchase> purchase) { _acceptedTransactionIds->push(purchase->transactionId); }

    // Returns true on Android and false on iOS. Raises an Error on other systems, which have no store.
    UNLISTED static bool isOnAndroid();
    // Returns the name by which the store's extension and the server know the store.
    UNLISTED static Text storeName() { return isOnAndroid() ? "googleplay" : "appstore"; }

protected:
    void processPendingPurchases() override;
    void leavePending(Ref<StorePaymentTask> task) override;

private:
    void listenToStore();
    void setup();
    static Text billingKey();
    void onSetupSuccess();
    void onSetupFailure(Text errorCode, Text message);

    void getProducts();
    void onProductsLoadCompleted(PhoneStore::Products products);
    void onProductsFailed(Text errorCode, Text message);
    void onProductInvalid(Text errorCode, Text message);

    void onPurchasesUpdated(PhoneStore::Purchases purchases);
    void addPendingPurchase(Ref<PhoneStorePurchase> purchase);
    void collectPendingPurchases();
    void getPurchasesCompleteHandler(PhoneStore::Purchases purchases);
    void getPurchasesFailedHandler(Text errorCode, Text message);
    void stopListeningToPurchases();
    void takePendingPurchases(PhoneStore::Purchases purchases);

    // Creates the task for a purchase. Returns null if a script prevents this.
    Ref<MobilePaymentTask> createPurchaseTask();
    void completePaymentWithError(Ref<PaymentAttempt> attempt, Text code, Text description);

    int setupTryCount = 0, getProductsFailCount = 0;
    // How long to wait after a failed set-up, in milliseconds.
    int setupErrorSleepTime = 1000;
    // The ids of the products whose prices are still to be requested from the store. Ids are removed when the store has
    // answered.
    Ref<List<Text>> productIdsToRetrieveFromStore = make<List<Text>>();
    // The id of the timer that repeats a failed request for prices. 0 if there is none.
    unsigned _queryTimeoutId = 0;
    PhoneStore::Purchases pendingPurchases = make<List<Ref<PhoneStorePurchase>>>();
    Ref<List<Text>> _acceptedTransactionIds = make<List<Text>>();
};
