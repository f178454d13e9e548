/*
 * Turns JSON into a dynamic asset and connects it with its offers and its package. Reading comes
 * first and drops assets with unknown constants. After that, the package has to be loaded before a
 * clip can be created from it, and a clip made here is decorated before it is returned. The type,
 * name and offers also go into the purchase sessions that the asset creates.
 */
#include "data/dynamiccontent/DynamicAsset.h"

#include "ApplicationRestartHelper.h"
#include "com/kelvark/CoreUtils.h"
#include "common/gui/StageHelper.h"
#include "common/gui/StageOrientation.h"
#include "data/dynamiccontent/AssetDecoration.h"
#include "data/dynamiccontent/DynamicAssetType.h"
#include "data/dynamiccontent/PurchaseSession.h"
#include "data/minigame/MiniGame.h"
#include "platform/log/Log.h"
#include "pm/shop/ShopPm.h"
#include "rpc/serialization/OrvixRPCObjectRepository.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/ui/RaraClip.h"

static constinit Log logger(DynamicAsset::record);

Ref<OrvixRPCObject> DynamicAsset::fromJSONObject(Ref<JSONObject> jsonObject)
{
    BaseOrvixRPCObject::fromJSONObject(jsonObject);
    if (extraData.isNull())
        extraData = "";
    // Needs endsOn, which the base class has just read, so this can't move above that call.
    expirationDate = endsOn;
    try {
        readConstants(jsonObject);
    } catch (const Error& error) {
        logger.error("Ignoring dynamic asset {0} ({1}): {2}", id, name, error.message());
        // One asset that can't be read must not spoil the whole response, so a placeholder takes
        // its place.
        return OrvixRPCObjectRepository::UNKNOWN_RPC_OBJECT();
    }
    return this;
}

void DynamicAsset::readConstants(Ref<JSONObject> jsonObject)
{
    assetType = DynamicAssetType::from(jsonObject->getString("assetType"));
}

bool DynamicAsset::isApplicable() const
{
    auto orientation = StageHelper::deviceOrientation();
    if (orientation == StageOrientation::Landscape)
        return landscapeSupported;
    // An orientation that is neither of the two rules out nothing.
    return orientation == StageOrientation::Portrait ? portraitSupported : true;
}

void DynamicAsset::addOfferIds(Ref<List<double>> ids, Ref<MatchingSegmentation> segmentation)
{
    if (segmentation && segmentation->productOfferIds)
        ids->append(*segmentation->productOfferIds);
}

Ref<List<double>> DynamicAsset::getAllProductOfferIds() const
{
    auto ids = make<List<double>>();
    addOfferIds(ids, matchingSegmentation);
    return ids;
}

Ref<PurchaseSession> DynamicAsset::createPurchaseSession() const
{
    // An empty segmentation stands in for a missing one, so that its members can be read below.
    auto segmentation = matchingSegmentation ? matchingSegmentation : make<MatchingSegmentation>();
    return make<PurchaseSession>(name, assetType ? assetType->name() : Text(), id, segmentation->productOfferIds,
        segmentation->matchingProperties);
}

Ref<List<Text>> DynamicAsset::pakNamesForPreload() const
{
    // pakNames() makes a new list for each call, so adding to it changes nothing in the asset.
    // With the url "a" and benefits that need "b", "a" and "b", the result is "a", "b".
    auto names = pakNames();
    auto shop = ShopPm::instance ? ShopPm::instance->shop : nullptr;
    if (!shop)
        return names;
    auto add = [&](const Text& name) {
        if (!names->contains(name))
            names->push(name);
    };
    for (double offerId : getAllProductOfferIds()) {
        auto offer = shop->getProductOffer(offerId);
        if (!offer || !offer->miniGames)
            continue;
        for (auto benefit : offer->miniGames) {
            if (isNotBlank(benefit->pakUrl))
                add(benefit->pakUrl);
            if (!benefit->productOfferPakUrl.isNull())
                add(benefit->productOfferPakUrl);
        }
    }
    return names;
}

Ref<RaraPak> DynamicAsset::raraPak() const { return url ? RaraPakLibrary::getLibrary(url) : nullptr; }

bool DynamicAsset::isPakMediaLoaded() const
{
    auto pak = raraPak();
    // An asset without a package has nothing to wait for and counts as loaded.
    return url.isNull() || (pak && pak->isInGpu());
}

Ref<RaraPak> DynamicAsset::loadedPak() const
{
    auto pak = raraPak();
    if (!pak)
        throw Error("The package " + url + " of the dynamic asset " + name + " is not loaded");
    return pak;
}

bool DynamicAsset::hasRaraClip(Text linkageName) const { return loadedPak()->containsLinkageItem(linkageName); }

Ref<RaraClip> DynamicAsset::createRaraClip(Text linkageName)
{
    logger.debug("Creating Dynamic Content RaraClip {0}  from RaraPak: {1}", linkageName, url);
    auto clip = loadedPak()->createRaraClipInstance(linkageName);
    decorate(clip);
    return clip;
}

Ref<DynamicAssetDecorator> DynamicAsset::decorate(Ref<RaraClip> clip) { return decorateClip(this, clip); }

Ref<List<Text>> DynamicAsset::knownDynamicContentCtexUrls()
{
    if (!_ctexUrls) {
        _ctexUrls = make<List<Text>>();
        // Registered once for each list; after the restart, the next call starts an empty one.
        ApplicationRestartHelper::onNextRestart([] { _ctexUrls = nullptr; });
    }
    return _ctexUrls;
}
