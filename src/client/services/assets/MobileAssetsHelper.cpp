/*
 * Compares the version of a file that the device should have with the one in its cache, and
 * creates a download task if they differ. For files in the server's list, the target version comes
 * from FileVersionManager. For others, it must be found in the URL itself.
 */
#include "services/assets/MobileAssetsHelper.h"

#include "OrvixEnvironment.h"
#include "common/tasks/ITask.h"
#include "common/tasks/NoOpTask.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/UrlUtils.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "services/assets/FileVersionManager.h"
#include "ui/application/cache/OrvixFileCache.h"

Ref<ITask> MobileAssetsHelper::createDownloadToDiskIfNeeded(Text url)
{
    if (auto replaced = notifyAspect<"MobileAssetsHelper.createDownloadToDiskIfNeeded", Ref<ITask>>(url))
        return *replaced;
    // The caller gets a task in both cases and needn't check for null.
    if (!createAssetDownloadData(url)->isDownloadNeeded)
        return AssetsHelper::NO_OP();
    return make<RaraPakAvailabilityTask>(url, AvailabilityLevel::Disk);
}

static Text versionInUrl(const Text& url)
{
    // The parameter "v" takes precedence over a version guessed from the rest of the URL. The
    // placeholder is the last resort in labs, and elsewhere the lack of a version is an error.
    Text version = UrlUtils::getUrlParam(url, "v");
    if (version.isNull())
        version = UrlUtils::guessCrcFromURL(url);
    if (version.isNull() && OrvixEnvironment::current->isLabMode())
        version = AssetDownloadData::kNoVersion;
    if (version.isNull())
        throw Error("Cannot extract version from URL: " + url);
    return version;
}

Ref<AssetDownloadData> MobileAssetsHelper::createAssetDownloadData(Text url)
{
    if (auto replaced = notifyAspect<"MobileAssetsHelper.createAssetDownloadData", Ref<AssetDownloadData>>(this, url))
        return *replaced;
    auto cache = OrvixFileCache::instance();
    auto versions = FileVersionManager::instance();
    auto data = make<AssetDownloadData>();
    data->url = url;
    data->isServerManagedFile = versions->hasFileVersion(url);
    if (data->isServerManagedFile) {
        // The path of a file in the server's list is also its key in the cache.
        data->pathInCache = url;
        data->targetAssetVersion = versions->getFileVersion(url);
        data->assetUrl = versions->getDownloadLink(url, data->targetAssetVersion);
        data->clientFileLength = cache->getFileLength(url);
    } else {
        data->pathInCache = cache->getCacheKeyFromUrl(url);
        data->targetAssetVersion = versionInUrl(url);
        data->assetUrl = UrlUtils::removeGetParams(url);
    }
    data->clientVersion = cache->getFileCRC(data->pathInCache);
    // A file that isn't cached has a null version, which differs from the target, so it is
    // downloaded. A file from the server's list is also downloaded if the versions match but its
    // cached length is unknown (NaN).
    data->isDownloadNeeded = data->clientVersion != data->targetAssetVersion
        || (data->isServerManagedFile && std::isnan(data->clientFileLength));
    data->file = cache->buildCacheFile(data->pathInCache, data->targetAssetVersion);
    notifyAspect<"MobileAssetsHelper.createAssetDownloadData.after">(this, data);
    return data;
}
