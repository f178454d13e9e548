#pragma once

#include "platform/extensions/Extension.h"

class PhoneStoreProduct : public Object {
    CLASS()
public:
    Text id, title, priceText, currencyCode, currencySymbol;
    double price = NaN;
};

class PhoneStorePurchase : public Object {
    CLASS()
public:
    Text productId, transactionId, receipt, signature, developerPayload, error;
    int quantity = 1;
    // "purchasing", "deferred", "purchased" or "failed"; any other one is a cancel.
    Text transactionState;
};

// The store of a phone's maker, where coins are paid for.
class PhoneStore : public Extension<PhoneStore> {
    CLASS()
public:
    using Products = Ref<List<Ref<PhoneStoreProduct>>>;
    using Purchases = Ref<List<Ref<PhoneStorePurchase>>>;

    // "googleplay" or "appstore".
    virtual void choose(Text) {}
    // With the store's public key, where it has one.
    virtual void setUp(Text = nullptr) {}
    Ref<Signal<>> setUpCompleted = make<Signal<>>();
    // A code and a message, as in all that fails here.
    Ref<Signal<Text, Text>> setUpFailed = make<Signal<Text, Text>>();

    // Up to 20 at once.
    virtual void queryProducts(Ref<List<Text>>) {}
    Ref<Signal<Products>> productsLoaded = make<Signal<Products>>();
    Ref<Signal<Text, Text>> productsFailed = make<Signal<Text, Text>>();
    Ref<Signal<Text, Text>> productInvalid = make<Signal<Text, Text>>();

    // Those that were paid for but never finished: asked for, or read at once.
    virtual bool canGetPurchases() { return false; }
    virtual void getPurchases() {}
    virtual Purchases pendingPurchases() { return make<List<Ref<PhoneStorePurchase>>>(); }
    Ref<Signal<Purchases>> purchasesLoaded = make<Signal<Purchases>>();
    Ref<Signal<Text, Text>> purchasesFailed = make<Signal<Text, Text>>();

    // Answers whether the store has taken it up.
    virtual bool buy(Text, int, Text) { return false; }
    Ref<Signal<Purchases>> purchasesUpdated = make<Signal<Purchases>>();
    Ref<Signal<Text, Text>> purchaseFailed = make<Signal<Text, Text>>();

    // Once the game server has given what was paid for. Only a consumed product can be bought again.
    virtual void finish(Ref<PhoneStorePurchase>) {}
    virtual void consume(Ref<PhoneStorePurchase>) {}
    Ref<Signal<>> consumed = make<Signal<>>();
    Ref<Signal<Text, Text>> consumeFailed = make<Signal<Text, Text>>();

    // Restored purchases and views of products, for the log.
    Ref<Signal<Text>> noted = make<Signal<Text>>();
};
