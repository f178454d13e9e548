#pragma once

#include "platform/extensions/Extension.h"

// A product that the store offers.
class PhoneStoreProduct : public Object {
    CLASS()
public:
    Text id, title, priceText, currencyCode, currencySymbol;
    double price = NaN;
};

// A purchase in the phone's store, as the store reports it.
class PhoneStorePurchase : public Object {
    CLASS()
public:
    Text productId, transactionId, receipt, signature, developerPayload, error;
    int quantity = 1;
    // The state of the purchase: "purchasing", "deferred", "purchased" or "failed". Any other value means that the
    // player has cancelled it.
    Text transactionState;
};

// The store of a phone's maker, where players buy coins.
class PhoneStore : public Extension<PhoneStore> {
    CLASS()
public:
    using Products = Ref<List<Ref<PhoneStoreProduct>>>;
    using Purchases = Ref<List<Ref<PhoneStorePurchase>>>;

    // Selects the store: "googleplay" or "appstore".
    virtual void choose(Text) {}
    // Connects to the store. The argument is the store's public key, if it has one.
    virtual void setUp(Text = nullptr) {}
    Ref<Signal<>> setUpCompleted = make<Signal<>>();
    // Dispatched if setUp() has failed. Carries an error code and a message, like the other signals for failures in
    // this class.
    Ref<Signal<Text, Text>> setUpFailed = make<Signal<Text, Text>>();

    // Asks the store for the products with these ids, up to 20 at once.
    virtual void queryProducts(Ref<List<Text>>) {}
    Ref<Signal<Products>> productsLoaded = make<Signal<Products>>();
    Ref<Signal<Text, Text>> productsFailed = make<Signal<Text, Text>>();
    Ref<Signal<Text, Text>> productInvalid = make<Signal<Text, Text>>();

    // These functions find purchases that the player has paid for, but for which the game hasn't given anything yet.
    // Some stores have to be asked with getPurchases(); others let pendingPurchases() return them at once.
    virtual bool canGetPurchases() { return false; }
    virtual void getPurchases() {}
    virtual Purchases pendingPurchases() { return make<List<Ref<PhoneStorePurchase>>>(); }
    Ref<Signal<Purchases>> purchasesLoaded = make<Signal<Purchases>>();
    Ref<Signal<Text, Text>> purchasesFailed = make<Signal<Text, Text>>();

    // Starts a purchase. The arguments are the id of the product, the quantity, and a text by which the game recognises
    // the purchase later (`developerPayload`). Returns true if the store has accepted the request.
    virtual bool buy(Text, int, Text) { return false; }
    Ref<Signal<Purchases>> purchasesUpdated = make<Signal<Purchases>>();
    Ref<Signal<Text, Text>> purchaseFailed = make<Signal<Text, Text>>();

    // These functions end a purchase. They are called when the game server has given the player what was paid for. A
    // product can only be bought again after it was consumed.
    virtual void finish(Ref<PhoneStorePurchase>) {}
    virtual void consume(Ref<PhoneStorePurchase>) {}
    Ref<Signal<>> consumed = make<Signal<>>();
    Ref<Signal<Text, Text>> consumeFailed = make<Signal<Text, Text>>();

    // Messages for the log, about restored purchases and viewed products.
    Ref<Signal<Text>> noted = make<Signal<Text>>();
};
