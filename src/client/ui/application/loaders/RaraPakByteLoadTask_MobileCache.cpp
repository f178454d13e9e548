/*
 * Turns a package name into the URL of a suitable copy and loads it through the base class's
 * download and cache steps. executeImpl() chooses the URL and calls load(); if an overriding
 * package fails, fail() starts again with the package it replaces. Aspect hooks can take over
 * single steps, and disk reads pass through one queue shared by these tasks.
 */
#include "ui/application/loaders/RaraPakByteLoadTask_MobileCache.h"

#include "GameProperties.h"
#include "common/tasks/TaskExecutionQueue.h"
#include "common/utils/AspectHooks.h"
#include "data/dynamiccontent/DynamicAsset.h"
#include "platform/log/Log.h"
#include "services/assets/FileVersionManager.h"
#include "starpak/definition/images/CtexType.h"
#include "ui/application/DownloadCachedAssetTask.h"
#include "ui/application/lazy/FeatureUrl.h"
#include "ui/application/loaders/ReadMediaBytesFromDiskTask.h"

static constinit Log logger(RaraPakByteLoadTask_MobileCache::record);

// Candidates are tried in order of preference, and the plain name is the last resort.
// "|7|a.starpak" is looked up as "a.starpak", because the text after the second bar counts.
Text RaraPakByteLoadTask_MobileCache::getDownloadUrl(Text name)
{
    if (auto replaced = notifyAspect<"RaraPakByteLoadTask_MobileCache.getDownloadUrl", Text>(name))
        return *replaced;
    // "|id|url" is a separate package that is created from a file which others may use, too.
    if (name.startsWith("|"))
        name = name.substring(name.indexOf("|", 1) + 1).trim();
    auto versions = FileVersionManager::instance();
    if (CtexType::current)
        if (Text url = CtexType::current->convertUrl(name); !url.isNull() && versions->hasFileVersion(url))
            return url;
    Text url = name + GameProperties::getCtexSuffix();
    if (versions->hasFileVersion(url))
        return url;
    if (DynamicAsset::isKnownDynamicContentCtexUrl(url)) {
        logger.debug("Choosing CTEX by Dynamic Content {0}", url);
        return url;
    }
    return name;
}

void RaraPakByteLoadTask_MobileCache::executeImpl(Ref<ExecutionContext>)
{
    // Must be set before load(), which turns off retries if there is a package to fall back on.
    _overridden = FeatureUrl::findOverridden(_pakName);
    _url = getDownloadUrl(_pakName);
    logger.debug("RaraPak URL which will be downloaded: {0}", _url);
    load(false);
}

void RaraPakByteLoadTask_MobileCache::load(bool forceDownload)
{
    if (notifyAspect<"RaraPakByteLoadTask_MobileCache.start">(this, forceDownload))
        return;
    createDownload(forceDownload);
    // A retry session would request the missing package again and again.
    if (_overridden)
        _downloadTask->setRetryId(0);
    _downloadTask->forwardProgressTo(this);
    if (!notifyAspect<"RaraPakByteLoadTask_MobileCache.after">(this, forceDownload))
        _downloadTask->execute();
}

void RaraPakByteLoadTask_MobileCache::fail(Text text)
{
    // Clearing the field limits the fallback to one attempt: a second failure goes to the base
    // class. It also lets load() keep the normal retry id for the built-in package.
    Text builtIn = std::exchange(_overridden, nullptr);
    if (!builtIn)
        return MobileCacheLoadTask::fail(text);
    logger.error("Using {0}, because {1}, which should override it, can't be loaded: {2}", builtIn, _pakName, text);
    _url = getDownloadUrl(builtIn);
    load(false);
}

void RaraPakByteLoadTask_MobileCache::readFileFromCache()
{
    if (!notifyAspect<"RaraPakByteLoadTask_MobileCache.readFileFromCache">(this))
        MobileCacheLoadTask::readFileFromCache();
}

void RaraPakByteLoadTask_MobileCache::read(Ref<ReadMediaBytesFromDiskTask> readTask)
{
    static auto& queue = *new Ref(make<TaskExecutionQueue>("MobileCache_ReadFromDisk", 10000));
    queue->enqueueTask(readTask);
}
