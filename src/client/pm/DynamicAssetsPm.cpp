/*
 * Holds the scheduled content in one list, sorted by falling priority, and answers lookups from
 * it. A login response empties the list and fills it again through updateNewSegmented(), which
 * replaces only some types when it is called alone. Lookups by type, banner or popup event go
 * through getDynamicAssets() and its isApplicable() filter, while lookups by id or program name
 * search the whole list.
 */
#include "pm/DynamicAssetsPm.h"

#include "common/utils/ListSearch.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/dynamiccontent/ApplicationPopupDynamicAsset.h"
#include "data/dynamiccontent/AssetsOfKind.h"
#include "data/dynamiccontent/DynamicAssetKinds.h"
#include "gameBase/popups/DynamicAssetPopup.h"
#include "pm/DynamicAssetView.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"
#include "starpak/externalCommands/ViewInitRequestCommand.h"

void DynamicAssetsPm::init()
{
    instance = this;
    ApplicationLoginResponseMessage::responseSignal()->register_(
        "Subscriber_DynamicAssetsPm", {this, &DynamicAssetsPm::onApplicationLoginResponseMessage});
    ViewInitRequestCommand::register_("DynamicAsset", &DynamicAssetView::init);
}

void DynamicAssetsPm::onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message)
{
    // Without this, types that are missing from the new response would keep their old content,
    // because updateNewSegmented() touches only the types it receives.
    _dynamicAssets->clear();
    updateNewSegmented(message->response()->dynamicAssets);
}

void DynamicAssetsPm::updateNewSegmented(Ref<List<Ref<DynamicAsset>>> newAssets)
{
    auto arrived = presentIn(newAssets);
    auto& assets = _dynamicAssets->items();
    // Drops held content whose type occurs among the arrivals. If two banners and a popup are held
    // and one new banner arrives, both old banners go and the popup stays. An empty list removes
    // nothing.
    std::erase_if(assets, [&](auto& held) {
        return std::ranges::any_of(arrived, [&](auto& asset) { return asset->assetType == held->assetType; });
    });
    assets.insert(assets.end(), arrived.begin(), arrived.end());
    // The arrivals were appended at the end, so the whole list is sorted again. getDynamicAsset()
    // relies on this order when it takes the first match as the one with the highest priority.
    _dynamicAssets->sort([](auto& a, auto& b) { return a->priority > b->priority; });
}

Ref<List<Ref<DynamicAsset>>> DynamicAssetsPm::getDynamicAssets(Ref<DynamicAssetType> type)
{
    return allIn(
        _dynamicAssets, [&](auto& asset) { return (!type || asset.assetType == type) && asset.isApplicable(); });
}

Ref<DynamicAsset> DynamicAssetsPm::getDynamicAsset(Ref<DynamicAssetType> type)
{
    auto assets = getDynamicAssets(type);
    return assets->isEmpty() ? nullptr : assets->first();
}

Ref<List<Ref<FeaturedBannerDynamicAsset>>> DynamicAssetsPm::getFeaturedBanners(Ref<LobbyType> lobbyType)
{
    return assetsOfKind<FeaturedBannerDynamicAsset>(
        getDynamicAssets(), [&](auto& banner) { return banner.lobbyListType == lobbyType; });
}

Ref<List<Ref<ApplicationPopupDynamicAsset>>> DynamicAssetsPm::getApplicationPopups(Ref<ApplicationPopupEvent> event)
{
    return assetsOfKind<ApplicationPopupDynamicAsset>(
        getDynamicAssets(), [&](auto& popup) { return popup.containsEvent(event); });
}

Ref<DynamicAssetPopup> DynamicAssetsPm::showDynamicAssetPopupIfExists(Ref<DynamicAssetType> type)
{
    auto asset = getDynamicAsset(type);
    if (!asset)
        return nullptr;
    // The popup is already showing when the caller receives it.
    auto popup = make<DynamicAssetPopup>(asset);
    popup->show();
    return popup;
}

Ref<DynamicAsset> DynamicAssetsPm::getDynamicAssetById(double assetId) const
{
    return firstIn(_dynamicAssets, [&](auto& asset) { return asset.id == assetId; });
}

Ref<DynamicAsset> DynamicAssetsPm::getDynamicAssetByProgramName(Text programName) const
{
    // Many assets have no program name, and null must not find them.
    if (programName.isNull())
        return nullptr;
    return firstIn(_dynamicAssets, [&](auto& asset) { return asset.programName == programName; });
}
