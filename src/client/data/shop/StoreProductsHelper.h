#pragma once

#include "runtime/Runtime.h"

class ProductOffer;

// The price of a product in the device's store, in the player's own currency.
class StoreProduct : public Object {
    CLASS()
public:
    explicit StoreProduct(Text id = nullptr, double price = 0, Text priceString = nullptr, Text currencyCode = nullptr,
        Text currencySymbol = nullptr)
        : id(id), price(price), priceString(priceString), currencyCode(currencyCode), currencySymbol(currencySymbol)
    {
    }

    Text id;
    double price;
    Text priceString;
    Text currencyCode;
    Text currencySymbol;
};

// Keeps the products that the store has sent.
class StoreProductsHelper : public Object {
    CLASS()
public:
    PROPERTY static Ref<StoreProductsHelper> instance();

    // Whether offers show the prices of the store instead of those in dollars. This is only possible on phones and
    // tablets.
    PROPERTY static bool showLocalPrices();
    PROPERTY static void setShowLocalPrices(bool show);

    void addProductPrice(Ref<StoreProduct> productOfferPrice) { _products->push(productOfferPrice); }
    PROPERTY Ref<List<Ref<StoreProduct>>> products() const { return _products; }
    // Returns the store's data about the product of this offer. Null if the store has not sent it.
    Ref<StoreProduct> getStoreProduct(Ref<ProductOffer> productOffer) const;
    // Returns the currency of the first product, or null if there are no products.
    Text getCurrencyCode() const { return _products->isEmpty() ? Text() : _products->first()->currencyCode; }

private:
    static inline Ref<StoreProductsHelper> _instance;
    static inline bool _showLocalPrices = false;
    Ref<List<Ref<StoreProduct>>> _products = make<List<Ref<StoreProduct>>>();
};
