/*
 * Brings one asset into the file cache, or completes at once if the cached version is current and
 * no download is forced. The actual transfer is done by a DownloadAssetTaskMobile, which gets this
 * task's retry id and reports progress to it. When the file has been stored, it is first
 * registered in the cache, and only then does this task complete. Both outcomes of the download
 * finish in end(), which clears the URL and destroys the inner task.
 */
#include "ui/application/DownloadCachedAssetTask.h"

#include "GameSignals.h"
#include "com/kelvark/JsonLogger.h"
#include "common/loaders/LoadingStatus.h"
#include "common/retry/RetryManager.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/UrlUtils.h"
#include "platform/files/File.h"
#include "platform/log/Log.h"
#include "platform/zip/Zip.h"
#include "services/assets/AssetsHelper.h"
#include "ui/application/DownloadAssetTaskMobile.h"
#include "ui/application/cache/OrvixFileCache.h"

static constinit Log logger(DownloadCachedAssetTask::record);

DownloadCachedAssetTask::DownloadCachedAssetTask(Text id, Text url, bool forceDownload)
    : _id(id), _url(url), _forceDownload(forceDownload)
{
}

void DownloadCachedAssetTask::executeImpl(Ref<ExecutionContext>)
{
    if (notifyAspect<"DownloadCachedAssetTask.downloadTask">(this))
        return;
    if (RetryManager::forceDownload)
        GameSignals::instance->deletePakFromCacheRequest->dispatch(_url);
    try {
        _downloadTask = createDownloadTaskIfNeeded();
    } catch (const std::exception& error) {
        // The URL has no version or would lead out of the cache.
        logger.error("Can't download {0}: {1}", _url, Error::from(error).stackText());
        dispatchError(Error::from(error).message());
        return;
    }
    // Null means that there is nothing to fetch, so the asset counts as ready.
    if (!_downloadTask) {
        dispatchComplete();
        return;
    }
    // Has to be set before execute(), which joins the retry session with this id.
    _downloadTask->setRetryId(retryId());
    _downloadTask->setDisposeByteArrayOnSuccess(_disposeByteArrayOnSuccess);
    _downloadTask->forwardProgressTo(this);
    // This signal comes before the complete signal, so the cache knows the file by the time this
    // task reports success. If registerFile() throws, the download treats it as a failed attempt.
    _downloadTask->getDownloadCompleteSignal()->addOnce(this, &DownloadCachedAssetTask::registerFile);
    _downloadTask->getCompleteSignal()->addOnce(this, &DownloadCachedAssetTask::onDownloadComplete);
    _downloadTask->getErrorSignal()->addOnce(this, &DownloadCachedAssetTask::onDownloadError);
    _downloadTask->execute();
}

Ref<DownloadAssetTaskMobile> DownloadCachedAssetTask::createDownloadTaskIfNeeded()
{
    // An aspect can supply its own download or null, and then the version isn't looked up at all.
    if (auto replaced =
            notifyAspect<"DownloadCachedAssetTask.createDownloadTaskIfNeeded.before", Ref<DownloadAssetTaskMobile>>(
                this))
        return *replaced;
    _data = AssetsHelper::instance->createAssetDownloadData(_url);
    bool isNeeded = _data->isDownloadNeeded;
    logger.info("{0}{1}{2}    -    {3}{4} Server Version is {5} and Client Version is {6}",
        _forceDownload ? "[Force] " : "", isNeeded ? "(Is Needed) " : "(Not Needed) ", UrlUtils::getFileName(_url),
        _data->assetUrl, isNeeded ? " - Download IS Needed" : " - Download IS NOT Needed:", _data->targetAssetVersion,
        _data->clientVersion);

    Ref<File> file;
    Ref<DownloadAssetTaskMobile> download;
    if (isNeeded || _forceDownload) {
        file = OrvixFileCache::instance()->buildCacheFile(_data->pathInCache, _data->targetAssetVersion);
        // The version doubles as the expected CRC. If it doesn't have the form of a CRC, the
        // download looks for one in the URL.
        download = make<DownloadAssetTaskMobile>(_id, _data->assetUrl, _data->targetAssetVersion, file);
    }
    logger.info("{0}",
        JsonLogger::format("Cached Asset",
            {"downloadNeeded", isNeeded, "url", _url, "assetUrl", _data->assetUrl, "clientVersion",
                _data->clientVersion, "targetAssetVersion", _data->targetAssetVersion, "file",
                file ? file->nativePath() : Text(""), "id", _id}));
    return notifyAspect<"DownloadCachedAssetTask.createDownloadTaskIfNeeded", Ref<DownloadAssetTaskMobile>>(this,
        download, _data, _url, _data->assetUrl, _data->clientVersion, _data->targetAssetVersion, _data->pathInCache,
        file)
        .value_or(download);
}

void DownloadCachedAssetTask::registerFile()
{
    if (_downloadTask->status() != LoadingStatus::Completed)
        return;
    auto cache = OrvixFileCache::instance();
    auto file = _downloadTask->file();
    // The cache is asked by the URL without protocol and parameters. An old entry is deleted only
    // if it lies in a different file; if the paths are equal, the download has already overwritten
    // it, and deleting would remove the new file.
    Text path = UrlUtils::removeHttpProtocolAndGetParams(_url);
    // addFileToCache() would keep an old file with the same version.
    if (auto old = cache->getFile(path); old && old->nativePath() != file->nativePath())
        cache->deleteFile(path);
    cache->addFileToCache(file);
    // The version is the CRC of the compressed download, which no longer fits the unpacked file on
    // the disk, so the CRC of the unpacked bytes is recorded as well.
    if (_downloadTask->raraPakUnCompressTask())
        cache->updateUncompressedCRC(path, Text::of(crc32Of(_downloadTask->byteArray())));
}

void DownloadCachedAssetTask::onDownloadComplete()
{
    // Listeners are told before end() destroys the download and its remaining bytes.
    dispatchComplete();
    end();
}

void DownloadCachedAssetTask::onDownloadError(Text failureText)
{
    if (notifyAspect<"DownloadCachedAssetTask.onDownloadError">(this, failureText))
        return;
    dispatchError(failureText);
    end();
}

void DownloadCachedAssetTask::setRetryId(int id)
{
    AbstractTask::setRetryId(id);
    // Passes the change on to a download that already exists, which may be waiting for its old
    // session and then tries again.
    if (_downloadTask)
        _downloadTask->setRetryId(id);
}

void DownloadCachedAssetTask::disposeByteArray()
{
    if (_downloadTask)
        _downloadTask->disposeByteArray();
    _downloadTask = nullptr;
}

void DownloadCachedAssetTask::cancel() { _downloadTask = DestroyUtils::destroy(_downloadTask); }

void DownloadCachedAssetTask::end()
{
    _url = nullptr;
    cancel();
}
