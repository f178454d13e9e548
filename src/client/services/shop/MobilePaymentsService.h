#pragma once

#include "platform/extensions/PhoneStore.h"
#include "services/shop/StorePaymentsService.h"

class MobilePaymentTask;

// Sells through the store of an Android or iOS device. It sets the store up, asks for the local prices, and collects
// the purchases that were paid for and never confirmed.
//
// The Android store's public key is the launch value "billingKey.<edition>.<environment>", all in lower case.
class MobilePaymentsService : public StorePaymentsService {
    CLASS()
public:
    // Null until one is started.
    static inline Ref<MobilePaymentsService> instance;
    // A failed set-up is tried again so many times.
    static constexpr int MAX_SETUP_TRIES = 5;
    static constexpr int GET_PRODUCTS_MAX_BULK_SIZE = 20;
    PROPERTY static Text ORVIX_PREFIX() { return PaymentsService::receiptPrefix(); }

    void init(Ref<List<Text>> ids) override;
    void purchaseProduct(Ref<PaymentAttempt> attempt) override;
    void processPendingPurchasesWhenReady() override;
    void paymentFlowEnded(Ref<StorePaymentTask> task) override;
    // For one that the store reports while a task waits for another.
    void addPendingPurchase(Ref<PhoneStorePurchase> purchase);

    // Returns true on Android and false on iOS. Raises an Error on other systems, which have no store.
    UNLISTED static bool isOnAndroid();

protected:
    void processPendingPurchases() override;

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

    void collectPendingPurchases();
    void getPurchasesCompleteHandler(PhoneStore::Purchases purchases);
    void getPurchasesFailedHandler(Text errorCode, Text message);
    void stopListeningToPurchases();
    void takePendingPurchases(PhoneStore::Purchases purchases);

    // Null when a script keeps it from being made, and supplies none.
    Ref<MobilePaymentTask> createPurchaseTask();
    void completePaymentWithError(Ref<PaymentAttempt> attempt, Text code, Text description);

    int setupTryCount = 0, getProductsFailCount = 0;
    // Duration in milliseconds.
    int setupErrorSleepTime = 1000;
    // A batch leaves it when it has been answered.
    Ref<List<Text>> productIdsToRetrieveFromStore = make<List<Text>>();
    // Of the query that follows a failed one; 0 when none waits.
    unsigned _queryTimeoutId = 0;
    PhoneStore::Purchases pendingPurchases = make<List<Ref<PhoneStorePurchase>>>();
};
