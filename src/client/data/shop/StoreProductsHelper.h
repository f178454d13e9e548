#pragma once

#include "runtime/Runtime.h"

class ProductOffer;

// What the device's store asks for a product, in the player's own currency.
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

// The store's answers, for the whole run.
class StoreProductsHelper : public Object {
    CLASS()
public:
    PROPERTY static Ref<StoreProductsHelper> instance();

    // Whether offers show these prices in place of their own; only on phones and tablets.
    PROPERTY static bool showLocalPrices();
    PROPERTY static void setShowLocalPrices(bool show);

    void addProductPrice(Ref<StoreProduct> productOfferPrice) { _products->push(productOfferPrice); }
    PROPERTY Ref<List<Ref<StoreProduct>>> products() const { return _products; }
    // Null when the store has sent none for it.
    Ref<StoreProduct> getStoreProduct(Ref<ProductOffer> productOffer) const;
    // Of the first product; null without one.
    Text getCurrencyCode() const { return _products->isEmpty() ? Text() : _products->first()->currencyCode; }

private:
    static inline Ref<StoreProductsHelper> _instance;
    static inline bool _showLocalPrices = false;
    Ref<List<Ref<StoreProduct>>> _products = make<List<Ref<StoreProduct>>>();
};
