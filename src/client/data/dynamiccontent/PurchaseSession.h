#pragma once

#include "runtime/Runtime.h"

// What the player does with a piece of scheduled content.
class ApplicationAssetActivityType : public Enum {
    CLASS()
public:
    static Constant<ApplicationAssetActivityType> UserSaw, UserClicked, UserPurchased;

    static Ref<ApplicationAssetActivityType> from(Text name)
    {
        return constantNamed<ApplicationAssetActivityType>(name);
    }
};

// Goes with scheduled content from the moment the player sees it to a purchase, and reports each step.
class PurchaseSession : public Object {
    CLASS()
public:
    explicit PurchaseSession(Text name = nullptr, Text assetType = nullptr, double assetId = 0,
        Ref<List<double>> productOfferIds = nullptr, Ref<List<Text>> matchingProperties = nullptr);

    const Text name, assetType;
    const double assetId;
    const Text assetSessionId;
    // The asset's own list.
    const Ref<List<double>> productOfferIds;
    const Ref<List<Text>> matchingProperties;
    PROPERTY Text origin() const { return name + "_" + assetId; }

    // A tester wants to buy in the store where nothing costs money.
    bool emulatorRequested = false;

    // None of these fails.
    void logPlayerSaw(Ref<ApplicationAssetActivityType> activityType);
    void logPlayerClicked(double productOfferId, int offerIndex);
    void logPlayerPurchased(double paymentId);
    const Ref<Signal<Ref<PurchaseSession>>> paymentSuccess = make<Signal<Ref<PurchaseSession>>>();

    // Scripts tell of purchases that were paid in the game's own currencies: of the payment, and of the end of all that
    // follows it.
    PROPERTY Ref<Signal<Ref<PurchaseSession>>> currencyPaymentSuccess1() const { return _currencyPaymentSuccess1; }
    PROPERTY Ref<Signal<Ref<PurchaseSession>>> currencyPaymentSuccess2() const { return _currencyPaymentSuccess2; }

private:
    void sendActivity(Ref<ApplicationAssetActivityType> activityType);

    double _clickedOfferId = -1;
    int _clickedOfferIndex = 0;
    double _paymentId = -1;
    Ref<Signal<Ref<PurchaseSession>>> _currencyPaymentSuccess1 = make<Signal<Ref<PurchaseSession>>>();
    Ref<Signal<Ref<PurchaseSession>>> _currencyPaymentSuccess2 = make<Signal<Ref<PurchaseSession>>>();
};
