#pragma once

#include "platform/extensions/WindowsStore.h"
#include "services/shop/StorePaymentsService.h"

// Sells through the store of Windows, which has no local prices for the shop.
class WindowsPaymentsService : public StorePaymentsService {
    CLASS()
public:
    // Null until one is started.
    static inline Ref<WindowsPaymentsService> instance;

    void init(Ref<List<Text>> ids) override;
    void purchaseProduct(Ref<PaymentAttempt> attempt) override;
    void restorePurchases() {}
    // For a purchase that the server has accepted: once the store has let go of it, the device forgets it too.
    void consume(Text storeProductId);

    // What the device remembers of a purchase until the store has consumed it: the beginnings of the names of its
    // cookies.
    UNLISTED static constexpr const char *kPayload = "WindowsPayment_", *kPurchaseId = "WindowsPaymentId_",
                                         *kAccepted = "WindowsPaymentAccepted_";

    // Returns what the device remembers of a purchase, or null.
    UNLISTED static Value kept(const char* what, const Text& productId);

    // Remembers something of a purchase on the device.
    UNLISTED static void keep(const char* what, const Text& productId, const Value& value);

    // Removes all that the device remembers of a purchase.
    UNLISTED static void forgetPurchase(const Text& productId);

protected:
    void processPendingPurchases() override;

private:
    void setup();
    void getProducts();
    void onGetProductsCompleted(WindowsStore::Products products);
    void onGetProductsError(int code, Text message);
    void getPruchasesOnInit();
    void onGetPurchasesCompleted(WindowsStore::Purchases purchases);
    void onGetPurchasesError(int code, Text message);
    void onConsumed();
    void onConsumeFailed(int code, Text message);
    void onLog(Text text);
    void onDebugLog(Text text);

    WindowsStore::Purchases _leftPurchases = make<List<Ref<WindowsStorePurchase>>>();
    // The store answers in order, and names no product.
    Ref<List<Text>> _beingConsumed = make<List<Text>>();
};
