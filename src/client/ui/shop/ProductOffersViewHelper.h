#pragma once

#include "ui/shop/ProductOfferView.h"

class CurrencyPurchaseResponse;
class ProductOffer;
class PurchaseSession;
class RaraClip;

// Shows offers in the clips "offer0", "offer1" ..., and sells them. The names of the clips can start with a prefix.
// Offers that the shop doesn't know, or whose currency is unknown, are skipped. Clips without an offer are hidden.
class ProductOffersViewHelper : public Object {
    CLASS()
public:
    explicit ProductOffersViewHelper(Text prefix = "") : _prefix(prefix) {}
    void init(Ref<RaraClip> clip, Ref<List<double>> productOfferIds, Ref<PurchaseSession> purchaseSession);

    const Ref<List<Ref<ProductOfferView>>> productOfferViews = make<List<Ref<ProductOfferView>>>();

private:
    void buy(Ref<ProductOfferView> view);
    void buyWithCurrency(Ref<ProductOffer> offer);
    void onCurrencyPurchase(Ref<ProductOffer> offer, Ref<CurrencyPurchaseResponse> response);
    void onCurrencyPurchaseFailed();
    void setBuying(bool buying);
    void refresh();

    const Text _prefix;
    Ref<PurchaseSession> _purchaseSession;
};
