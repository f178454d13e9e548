/*
 * Builds the tasks that load a room's files, a few at a time, and leaves it to the caller to
 * execute them. createTaskFor() makes the task for one file and connects it to its asset, and a
 * TaskRace gathers them. The two public methods differ in which files may fail: those marked as
 * optional, or all of them.
 */
#include "v00/ui/common/RoomAssetLoadingHelper.h"

#include "common/tasks/TaskRace.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/ListSearch.h"
#include "data/dynamiccontent/DynamicAssetLoadTask.h"
#include "platform/log/Log.h"
#include "ui/rooms/load/PakRemoteAsset.h"

static constinit Log loadingLogger(RoomAssetLoadingHelper::record);

static constexpr int kFilesAtOnce = 4;

static void logAllLoaded() { loadingLogger.debug("== All Room Assets Loaded =="); }

static Ref<ITask> createTaskFor(Ref<RemoteAsset> asset, bool isOptional)
{
    auto pak = as<PakRemoteAsset>(asset);
    // Assets that aren't paks have no availability level of their own and are loaded up to GPU.
    auto task =
        DynamicAssetLoadTask::createFor(asset->url, pak ? pak->availabilityLevel() : AvailabilityLevel::GPU.ref());
    // The asset listens to the load task itself, not to the sequence around it, so it also learns
    // of a failure that the sequence skips.
    task->getCompleteSignal()->addOnce(asset, &RemoteAsset::onAssetLoaded);
    task->getErrorSignal()->addOnce(asset, &RemoteAsset::onAssetFailed);
    if (!isOptional)
        return task;
    // The sequence hides the failure from the race, which goes on with the other files.
    auto step = make<TaskSequence>();
    step->setSkipsFailures(true);
    step->appendTask(task);
    return step;
}

// Leaves out content that the server has scheduled without naming a package.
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
        race->appendTask(createTaskFor(asset, asset->isOptional));
    return race;
}

Ref<TaskRace> RoomAssetLoadingHelper::createLazyLoadingTask(Text roomName, Ref<RemoteAssets> assets)
{
    auto race = createRace(roomName);
    // Treats each file as optional, whatever its own flag says.
    for (auto asset : withAddress(assets))
        race->appendTask(createTaskFor(asset, true));
    return race;
}
