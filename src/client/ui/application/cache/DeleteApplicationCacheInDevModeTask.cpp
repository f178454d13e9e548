/*
 * Decides at a launch whether to empty the file cache, and does so before the task completes. In
 * studio mode settings decide; otherwise a marker file does, which onRequest() writes during an
 * earlier run. `OrvixFileCache::init()` must have succeeded before the task executes, because the
 * code uses the cache's instance without a null check. The helper at the end works independently
 * of the task and removes single paks from the running program.
 */
#include "ui/application/cache/DeleteApplicationCacheInDevModeTask.h"

#include "OrvantaCommons.h"
#include "OrvixEnvironment.h"
#include "com/kelvark/CoreUtils.h"
#include "common/persistent/HostCookieManager.h"
#include "common/utils/CollectionUtils.h"
#include "common/utils/ColorKeys.h"
#include "common/utils/HostVarsManager.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/log/Log.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/utils/NativeStageMessage.h"
#include "ui/application/cache/OrvixFileCache.h"

static constinit Log logger(DeleteApplicationCacheInDevModeTask::record);

constexpr auto kStudioSwitch = "delete.mobile.cache.on.studio.mode";

DeleteApplicationCacheInDevModeTask::DeleteApplicationCacheInDevModeTask()
{
    OrvantaCommons::deleteMobileCacheOnNextAppLaunch()->add(this, &DeleteApplicationCacheInDevModeTask::onRequest);
}

void DeleteApplicationCacheInDevModeTask::onRequest() { OrvixFileCache::instance()->createDeleteCacheRequestFile(); }

bool DeleteApplicationCacheInDevModeTask::shouldDeleteFileCache()
{
    if (OrvixEnvironment::current->isStudioMode()) {
        // Without a stored cookie the choice is true. It serves as the default for the host
        // variable, so with neither of them set the cache is emptied.
        bool chosen = HostCookieManager::getAppCookie()->read("delete_mobile_cache", true).toBoolean();
        return HostVarsManager::getBoolean(kStudioSwitch, chosen);
    }
    try {
        if (!OrvixFileCache::instance()->isDeleteCacheRequestFileExist())
            return false;
        logger.info("Deleting file cache by request marker file");
        // The marker is removed before the cache is emptied, so one request leads to one attempt,
        // even if deleting fails later. If removing the marker throws, the answer is false and the
        // cache is kept.
        OrvixFileCache::instance()->removeDeleteCacheRequestFile();
        return true;
    } catch (const std::exception&) {
        logger.error("Could not determine 'delete cache request' file status");
        return false;
    }
}

void DeleteApplicationCacheInDevModeTask::executeImpl(Ref<ExecutionContext>)
{
    if (shouldDeleteFileCache()) {
        int start = CoreUtils::getTimer2();
        logger.info("File Cache will be deleted");
        try {
            OrvixFileCache::instance()->deleteCache();
            logger.info("File Cache deleted in {0} millis", CoreUtils::getTimer2() - start);
        } catch (const std::exception& error) {
            // The player can play although the cache wasn't deleted.
            logger.error("File Cache could not be deleted: {0}", Error::from(error).stackText());
        }
    }
    dispatchComplete();
}

static bool isUnused(const Ref<RaraPak>& pak)
{
    // A pak has to meet all three conditions: it isn't in the GPU, its media is available to RAM,
    // and no availability task is working on it.
    return !pak->isInGpu() && pak->mediaState() == RaraPakMediaState::AvailableToRAM
        && !RaraPakAvailabilityTask::isInProgress(pak->name());
}

void DeleteUnusedMobileCacheHelper::performDelete()
{
    auto cache = OrvixFileCache::instance();
    auto names = make<List<Text>>();
    // The names are collected first and the paks deleted in a second loop, so nothing is
    // unregistered while allPaks() is being walked. Paks without a cache entry are left out.
    for (auto pak : RaraPakLibrary::allPaks())
        if (isUnused(pak) && cache->exists(cache->getCacheKeyFromUrl(pak->name())))
            names->push(pak->name());
    if (names->isEmpty()) {
        NativeStageMessage::showNotification("No unused paks found in cache", ColorKeys::green);
        return;
    }
    logger.debug(".\n.\nThe following {0} paks will be deleted form cache:{1}\n.", names->size(),
        CollectionUtils::joinToLines(names, "\n{i}. "));
    for (Text name : names) {
        // The library gives up the pak before its file is deleted, not the other way round.
        RaraPakLibrary::unregisterLibrary(name);
        cache->deleteFile(cache->getCacheKeyFromUrl(name));
    }
    NativeStageMessage::showNotification(
        Text("Deleted ") + names->size() + " unused paks from cache", ColorKeys::green);
}
