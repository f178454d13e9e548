#pragma once

#include "runtime/Runtime.h"

// What the player does with a piece of scheduled content.
class ApplicationAssetActivityType : public Enum {
    CLASS()
public:
    static Constant<ApplicationAssetActivityType> UserSaw, UserClicked, UserPurchased;
};

// Goes with scheduled content from the moment the player sees it to a purchase.
class PurchaseSession : public Object {
    CLASS()
public:
    explicit PurchaseSession(Text assetName = nullptr, Text assetType = nullptr, double assetId = 0,
        Ref<List<double>> productOfferIds = nullptr, Ref<List<Text>> matchingProperties = nullptr)
        : assetName(assetName), assetType(assetType), assetId(assetId), productOfferIds(productOfferIds),
          matchingProperties(matchingProperties)
    {
    }

    Text assetName;
    Text assetType;
    double assetId;
    Ref<List<double>> productOfferIds;
    Ref<List<Text>> matchingProperties;
    // A tester wants to buy in the store where nothing costs money.
    bool emulatorRequested = false;

    // Not built yet: the records of what the player does.
    void logPlayerSaw(Ref<ApplicationAssetActivityType>) {}

    // Scripts tell of purchases that were paid in the game's own currencies: of the payment, and of the end of all that
    // follows it.
    PROPERTY Ref<Signal<Ref<PurchaseSession>>> currencyPaymentSuccess1() const { return _currencyPaymentSuccess1; }
    PROPERTY Ref<Signal<Ref<PurchaseSession>>> currencyPaymentSuccess2() const { return _currencyPaymentSuccess2; }

private:
    Ref<Signal<Ref<PurchaseSession>>> _currencyPaymentSuccess1 = make<Signal<Ref<PurchaseSession>>>();
    Ref<Signal<Ref<PurchaseSession>>> _currencyPaymentSuccess2 = make<Signal<Ref<PurchaseSession>>>();
};
