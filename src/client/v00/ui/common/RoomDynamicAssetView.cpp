/*
 * Shows scheduled content in a room. dynamicAssetsOf() selects the items for a room, getPakUrls()
 * names their packages, and initViews() makes a view for each item whose package has arrived. A
 * view that has all it needs joins the RoomLayoutManager, which it leaves in destroy().
 */
#include "v00/ui/common/RoomDynamicAssetView.h"

#include "common/gui/dev/DebugMessagePopup.h"
#include "data/dynamiccontent/DynamicAsset.h"
#include "data/dynamiccontent/DynamicAssetType.h"
#include "data/lobby/Room.h"
#include "pm/DynamicAssetsPm.h"
#include "pm/LobbyPm.h"
#include "v00/ui/application/RoomLayoutManager.h"

static constexpr const char* kDynamicAssetClip = "GeneralDynamicAsset";

static std::vector<Ref<DynamicAsset>> dynamicAssetsOf(double roomId)
{
    std::vector<Ref<DynamicAsset>> assets;
    for (auto asset : DynamicAssetsPm::instance->getDynamicAssets(DynamicAssetType::RoomDynamicAsset))
        if (!asset->hasRoom() || asset->roomId == roomId)
            assets.push_back(asset);
    return assets;
}

Ref<List<Text>> RoomDynamicAssetView::getPakUrls(double roomId)
{
    auto urls = make<List<Text>>();
    for (auto& asset : dynamicAssetsOf(roomId))
        urls->push(asset->url);
    return urls;
}

Ref<List<Ref<RoomDynamicAssetView>>> RoomDynamicAssetView::initViews(double roomId)
{
    auto views = make<List<Ref<RoomDynamicAssetView>>>();
    for (auto& asset : dynamicAssetsOf(roomId)) {
        // Content that became due while the room was loading has no package yet.
        if (!asset->raraPak() || !asset->hasRaraClip(kDynamicAssetClip))
            continue;
        // Added before initView() runs, so a view that fails there is still in the list that the
        // caller gets.
        views->push(make<RoomDynamicAssetView>());
        // Faulty content must not cost the player the room.
        turn([&] { views->last()->initView(asset, roomId); });
    }
    return views;
}

void RoomDynamicAssetView::initView(Ref<DynamicAsset> asset, double roomId)
{
    _view = asset->createRaraClip(kDynamicAssetClip);
    auto room = LobbyPm::instance->getRoomById(roomId);
    _layoutConfiguration = ComponentLayoutConfiguration::fromJson(
        _view->getClientProperty("json_layoutConfiguration").as<MapBase>(), room ? room->uniqueName : nullptr);
    _bounds = _view->fish("bounds");
    // Without both, the view can't be laid out. It is then kept out of the layout manager, though
    // it stays in the list of initViews().
    if (!_layoutConfiguration || !_bounds) {
        DebugMessagePopup::showSmallPopup(
            asset->url + ": " + kDynamicAssetClip + " needs 'json_layoutConfiguration' and a child 'bounds'");
        return;
    }
    _bounds->setVisible(false);
    // Comes last, because from here on the manager may ask for view() and viewBounds().
    RoomLayoutManager::instance->addLayoutComponent(this);
}

Ref<DisplayObject> RoomDynamicAssetView::view() { return _view; }
// Measured in the coordinates of the parent of "bounds". Must not be called if that child wasn't
// found.
Rectangle RoomDynamicAssetView::viewBounds() { return _bounds->getBounds(_bounds->parent()); }

void RoomDynamicAssetView::destroy()
{
    // The manager may have been destroyed before the view.
    if (auto layout = RoomLayoutManager::instance)
        layout->removeLayoutComponent(this);
}
