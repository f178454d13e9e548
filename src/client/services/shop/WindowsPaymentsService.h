#pragma once

#include "platform/extensions/WindowsStore.h"
#include "services/shop/StorePaymentsService.h"

// Sells through the store of Windows, which provides no local prices for the shop.
class WindowsPaymentsService : public StorePaymentsService {
    CLASS()
public:
    // The running service. Null until a service has been started.
    static inline Ref<WindowsPaymentsService> instance;

    void init(Ref<List<Text>> ids) override;
    void purchaseProduct(Ref<PaymentAttempt> attempt) override;
    void restorePurchases() {}
    // Called when the server has accepted a purchase. When the store has consumed it, the device forgets it.
    void consume(Text storeProductId);

    // Beginnings of the names of cookies, in which the device saves data about a purchase until the store has consumed
    // it.
    UNLISTED static constexpr const char *kPayload = "WindowsPayment_", *kPurchaseId = "WindowsPaymentId_",
                                         *kAccepted = "WindowsPaymentAccepted_";

    // Returns the saved data about a purchase, or null. `what` is kPayload, kPurchaseId or kAccepted.
    UNLISTED static Value kept(const char* what, const Text& productId);

    // Saves data about a purchase on the device. `what` is kPayload, kPurchaseId or kAccepted.
    UNLISTED static void keep(const char* what, const Text& productId, const Value& value);

    // Removes everything that the device remembers of a purchase.
    UNLISTED static void forgetPurchase(const Text& productId);

protected:
    void processPendingPurchases() override;
    void leavePending(Ref<StorePaymentTask> task) override;

private:
    void setup();
    void getProducts();
    void onGetProductsCompleted(WindowsStore::Products products);
    void onGetProductsError(int code, Text message);
    void getPruchasesOnInit();
    void onBought(WindowsStore::Purchases purchases);
    void onGetPurchasesCompleted(WindowsStore::Purchases purchases);
    void onGetPurchasesError(int code, Text message);
    void onConsumed();
    void onConsumeFailed(int code, Text message);
    void onLog(Text text);
    void onDebugLog(Text text);

    WindowsStore::Purchases _leftPurchases = make<List<Ref<WindowsStorePurchase>>>();
    // The products that the store is consuming. It answers in the same order, but doesn't name the product.
    Ref<List<Text>> _beingConsumed = make<List<Text>>();
};
