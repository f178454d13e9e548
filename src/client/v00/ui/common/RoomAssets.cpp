/*
 * Looks after the content of a room from loading to leaving. The loading helper turns the room's
 * files into one task that loads several at a time. RoomRaraPaks collects the names of the room's
 * paks in a shared list, which unregisterAllPaks() works off and discards. RoomDynamicAssetView
 * picks the scheduled content that suits the room, creates a clip for each item whose package is
 * there, and hands it to the RoomLayoutManager until destroy() takes it out again.
 */
#include "GameSignals.h"
#include "OrvantaCommons.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/tasks/TaskRace.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/ListSearch.h"
#include "data/dynamiccontent/DynamicAsset.h"
#include "data/dynamiccontent/DynamicAssetLoadTask.h"
#include "data/dynamiccontent/DynamicAssetType.h"
#include "data/lobby/Room.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/log/Log.h"
#include "pm/DynamicAssetsPm.h"
#include "pm/LobbyPm.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationPm.h"
#include "ui/rooms/load/PakRemoteAsset.h"
#include "v00/ui/application/RoomLayoutManager.h"
#include "v00/ui/common/RoomAssetLoadingHelper.h"
#include "v00/ui/common/RoomDynamicAssetView.h"
#include "v00/ui/common/RoomRaraPaks.h"

static constinit Log loadingLogger(RoomAssetLoadingHelper::record);
static constinit Log logger(RoomRaraPaks::record);

static constexpr int kFilesAtOnce = 4;
static constexpr const char* kDynamicAssetClip = "GeneralDynamicAsset";

// ---- RoomAssetLoadingHelper ----

static void logAllLoaded() { loadingLogger.debug("== All Room Assets Loaded =="); }

// Connects the load task to its asset, so that the asset learns the result whichever task the file
// is wrapped in later.
static Ref<ITask> createTaskFor(Ref<RemoteAsset> asset)
{
    // Null for an asset that isn't a pak; such a file is loaded up to GPU.
    auto pak = as<PakRemoteAsset>(asset);
    auto task =
        DynamicAssetLoadTask::createFor(asset->url, pak ? pak->availabilityLevel() : AvailabilityLevel::GPU.ref());
    task->getCompleteSignal()->addOnce({asset, &RemoteAsset::onAssetLoaded});
    task->getErrorSignal()->addOnce({asset, &RemoteAsset::onAssetFailed});
    return task;
}

// Content that the server schedules may come without a package.
static Ref<RemoteAssets> withAddress(const Ref<RemoteAssets>& assets)
{
    return allIn(assets, [](auto& asset) { return bool(asset.url); });
}

static Ref<TaskRace> createRace(const Text& roomName)
{
    auto race = make<TaskRace>("Loading Room '" + roomName + "'", kFilesAtOnce);
    race->getCompleteSignal()->addOnce(&logAllLoaded);
    return race;
}

Ref<TaskRace> RoomAssetLoadingHelper::createLoadingTask(Text roomName, Ref<RemoteAssets> assets)
{
    auto race = createRace(roomName);
    for (auto asset : withAddress(assets))
        race->appendTask(createTaskFor(asset));
    return race;
}

Ref<TaskRace> RoomAssetLoadingHelper::createLazyLoadingTask(Text roomName, Ref<RemoteAssets> assets)
{
    auto race = createRace(roomName);
    for (auto asset : withAddress(assets)) {
        // Each file gets a sequence of its own that skips failures, so one that can't be loaded
        // doesn't stop the others. The asset is still told, since it listens to the task inside.
        auto step = make<TaskSequence>();
        step->setSkipsFailures(true);
        step->appendTask(createTaskFor(asset));
        race->appendTask(step);
    }
    return race;
}

// ---- RoomRaraPaks ----

Ref<List<Text>> RoomRaraPaks::pakNames()
{
    // Created on demand, because unregisterAllPaks() sets the list back to null.
    if (!_pakNames)
        _pakNames = make<List<Text>>();
    return _pakNames;
}

// Null and names already in the list are ignored, so each pak is unregistered once. The call of
// pakNames() in the condition also makes sure that _pakNames exists for the push below.
void RoomRaraPaks::add(Text name)
{
    if (name.isNull() || pakNames()->contains(name))
        return;
    logger.debug("Adding Room RaraPak: " + name);
    _pakNames->push(name);
}

void RoomRaraPaks::addAll(Ref<RemoteAssets> assets)
{
    for (auto asset : assets)
        add(asset->url);
}

void RoomRaraPaks::unregisterAllPaks()
{
    auto names = pakNames();
    // The list is detached before the work starts, so a name added meanwhile goes into a new list
    // and isn't lost.
    _pakNames = nullptr;
    // Spares putting the text together when nobody will see it.
    if (logger.isDebugEnabled()) {
        Text line = "The following Room RaraPaks will be unregistered:";
        for (auto name : names)
            line += "\n          " + name;
        logger.debug(line);
    }
    for (auto name : names) {
        logger.debug("Unregistering Room Pak: " + name);
        RaraPakLibrary::unregisterLibrary(name);
    }
    // Reading the flag also resets it, so a request counts for one exit from a room, even if
    // deleteFromCache() then turns it down.
    if (std::exchange(OrvantaCommons::deleteCacheOnRoomExit, false))
        deleteFromCache(names);
}

// Does nothing for ordinary players. For others it dispatches one request for each pak; the
// deletion itself is up to the listeners.
void RoomRaraPaks::deleteFromCache(Ref<List<Text>> names)
{
    if (!ApplicationPm::isDevModeOrTestPlayer())
        return;
    logger.info("== Requested to delete room's paks from cache ==");
    for (auto name : names)
        GameSignals::instance->deletePakFromCacheRequest->dispatch(name);
}

// ---- RoomDynamicAssetView ----

static std::vector<Ref<DynamicAsset>> dynamicAssetsOf(double roomId)
{
    std::vector<Ref<DynamicAsset>> assets;
    // Content without a room suits any room. For room 7 this takes items without a room and those
    // with roomId 7, but not those with roomId 8.
    for (auto asset : DynamicAssetsPm::instance->getDynamicAssets(DynamicAssetType::RoomDynamicAsset))
        if (!asset->hasRoom() || asset->roomId == roomId)
            assets.push_back(asset);
    return assets;
}

// Uses the same selection as initViews(), so these are the packages that the views will need. The
// selection is made anew there and may have changed by then.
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
        // One that fell due while the room loaded has no package.
        if (!asset->raraPak() || !asset->hasRaraClip(kDynamicAssetClip))
            continue;
        // The view enters the list before it is initialised, so one whose initView() fails is
        // still returned and can be destroyed with the rest.
        views->push(make<RoomDynamicAssetView>());
        // Faulty content must not cost the player the room.
        turn([&] { views->last()->initView(asset, roomId); });
    }
    return views;
}

// Registers the view with the layout manager as the last step, when the clip, the configuration
// and the bounds are all in place. If the configuration or the bounds are missing, it shows a
// popup and the view stays out of the layout.
void RoomDynamicAssetView::initView(Ref<DynamicAsset> asset, double roomId)
{
    _view = asset->createRaraClip(kDynamicAssetClip);
    auto room = LobbyPm::instance->getRoomById(roomId);
    // An unknown room gives a null name instead of an error.
    _layoutConfiguration = ComponentLayoutConfiguration::fromJson(
        _view->getClientProperty("json_layoutConfiguration").as<MapBase>(), room ? room->uniqueName : nullptr);
    _bounds = ContainerUtils::fish(_view, "bounds");
    if (!_layoutConfiguration || !_bounds) {
        DebugMessagePopup::showSmallPopup(
            asset->url + ": " + kDynamicAssetClip + " needs 'json_layoutConfiguration' and a child 'bounds'");
        return;
    }
    // The child only marks out the area that viewBounds() measures, and players shouldn't see it.
    _bounds->setVisible(false);
    RoomLayoutManager::instance->addLayoutComponent(this);
}

Ref<DisplayObject> RoomDynamicAssetView::view() { return _view; }
// Needs the bounds, so it can be called only between a successful initView() and destroy().
Rectangle RoomDynamicAssetView::viewBounds() { return GuiUtils::bounds(_bounds); }

void RoomDynamicAssetView::destroy()
{
    // The layout manager may already be gone when the view is destroyed. The view leaves the
    // layout before its references are dropped, since the manager could otherwise ask for bounds
    // that no longer exist.
    if (auto layout = RoomLayoutManager::instance)
        layout->removeLayoutComponent(this);
    _view = nullptr;
    _bounds = nullptr;
    _layoutConfiguration = nullptr;
}
