#pragma once

#include "runtime/Runtime.h"

// What the player has done with a dynamic asset, such as a sale: seen it, clicked on an offer, or bought it.
class ApplicationAssetActivityType : public Enum {
    CLASS()
public:
    static Constant<ApplicationAssetActivityType> UserSaw, UserClicked, UserPurchased;

    static Ref<ApplicationAssetActivityType> from(Text name)
    {
        return constantNamed<ApplicationAssetActivityType>(name);
    }
};

// Follows the player from seeing the offers of a dynamic asset, such as a sale, to buying one of them. Reports each
// step to the analysts.
class PurchaseSession : public Object {
    CLASS()
public:
    explicit PurchaseSession(Text name = nullptr, Text assetType = nullptr, double assetId = 0,
        Ref<List<double>> productOfferIds = nullptr, Ref<List<Text>> matchingProperties = nullptr);

    const Text name, assetType;
    const double assetId;
    const Text assetSessionId;
    // The ids of the asset's offers. This is the asset's own list, not a copy.
    const Ref<List<double>> productOfferIds;
    const Ref<List<Text>> matchingProperties;
    PROPERTY Text origin() const { return name + "_" + assetId; }

    // Whether a tester wants to use the test store, in which nothing costs money.
    bool emulatorRequested = false;

    // These functions tell the analysts what the player has done. They never throw an error.
    void logPlayerSaw(Ref<ApplicationAssetActivityType> activityType);
    void logPlayerClicked(double productOfferId, int offerIndex);
    void logPlayerPurchased(double paymentId);
    const Ref<Signal<Ref<PurchaseSession>>> paymentSuccess = make<Signal<Ref<PurchaseSession>>>();

    // Dispatched after a purchase with one of the game's own currencies: the first one after the payment, the second
    // one when everything that follows is finished.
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
