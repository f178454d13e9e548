#pragma once

#include "platform/extensions/Extension.h"

// A product that the store offers.
class WindowsStoreProduct : public Object {
    CLASS()
public:
    Text id, title, priceText, description;
};

// A purchase, as the store reports it.
class WindowsStorePurchase : public Object {
    CLASS()
public:
    Text productId;
    int quantity = 1;
    bool active = false;
    // The original text of the store about this purchase.
    Text originalMessage;
};

// The store of Windows. Each request returns true if the store has accepted it. Signals for failures carry a code and a
// message.
class WindowsStore : public Extension<WindowsStore> {
    CLASS()
public:
    using Products = Ref<List<Ref<WindowsStoreProduct>>>;
    using Purchases = Ref<List<Ref<WindowsStorePurchase>>>;
    // The code of the failure if the player has cancelled a purchase.
    static constexpr int kCancelled = 2;

    virtual bool setUp() { return false; }

    virtual bool queryProducts(Ref<List<Text>>) { return false; }
    Ref<Signal<Products>> productsLoaded = make<Signal<Products>>();
    Ref<Signal<int, Text>> productsFailed = make<Signal<int, Text>>();

    virtual bool queryPurchases() { return false; }
    Ref<Signal<Purchases>> purchasesLoaded = make<Signal<Purchases>>();
    Ref<Signal<int, Text>> purchasesFailed = make<Signal<int, Text>>();

    virtual bool buy(Text) { return false; }
    Ref<Signal<Purchases>> bought = make<Signal<Purchases>>();
    // Dispatched when a purchase has failed. Carries the code, the message, and the purchases that have failed, if the
    // store names any.
    Ref<Signal<int, Text, Purchases>> buyFailed = make<Signal<int, Text, Purchases>>();

    virtual bool consume(Text) { return false; }
    Ref<Signal<>> consumed = make<Signal<>>();
    Ref<Signal<int, Text>> consumeFailed = make<Signal<int, Text>>();

    Ref<Signal<Text>> logged = make<Signal<Text>>();
    Ref<Signal<Text>> debugLogged = make<Signal<Text>>();
};
