/*
 * Adds what some kinds of dynamic assets need beyond their base class: an interstitial reads its
 * event from the JSON, and the shop popup includes the offers of its two tabs. The overrides here
 * call the base version first and then build on its result.
 */
#include "data/dynamiccontent/DynamicAssetKinds.h"

#include "data/dynamiccontent/AssetDecoration.h"
#include "services/externalads/InterstitialPlacement.h"
#include "starpak/ui/RaraClip.h"

// ---- The kinds ----

Ref<InterstitialEvent> InterstitialEvent::fromString(Text name)
{
    for (auto event : constantsOf<InterstitialEvent>())
        if (event->name() == name)
            return event;
    // An unknown name is an error instead of null, so readConstants() fails for an interstitial
    // whose event has no constant here.
    throw Error("Unknown InterstitialEvent " + name);
}

Ref<InterstitialPlacement> InterstitialEvent::supersonicPlacement() const
{
    // LoginToRoom leads to "LoginToRoomInterstitial", so a new event also needs a placement
    // constant named this way.
    return constantNamed<InterstitialPlacement>(name() + "Interstitial");
}

void InterstitialDynamicAsset::readConstants(Ref<JSONObject> jsonObject)
{
    DynamicAsset::readConstants(jsonObject);
    event = InterstitialEvent::fromString(jsonObject->getString("event"));
}

Ref<List<double>> ShopPopupDynamicAsset::getAllProductOfferIds() const
{
    auto ids = DynamicAsset::getAllProductOfferIds();
    addOfferIds(ids, tab1Segmentation);
    addOfferIds(ids, tab2Segmentation);
    return ids;
}

// ---- Offers ----

Ref<DynamicAssetDecorator> ShopPopupDynamicAsset::decorate(Ref<RaraClip> clip)
{
    auto decorator = DynamicAsset::decorate(clip);
    // A tab without a segmentation passes null as its offers.
    for (auto& [prefix, tab] : {std::pair{"tab1_", tab1Segmentation}, {"tab2_", tab2Segmentation}})
        decorateOffers(decorator, tab ? tab->productOfferIds : nullptr, prefix);
    return decorator;
}
