/*
 * Gets the bytes of a file through a download task, which either fetches the file or leaves it to
 * be read from the cache. A subclass sets _url and calls load(); onDownloaded() then completes
 * with the fresh bytes or goes on to readFileFromCache(). Bytes from disk are compared with the
 * cache's CRC in onRead(), and a mismatch deletes the entry and forces a download. Both complete()
 * and fail() release the tasks before they report.
 */
#include "ui/application/loaders/MobileCacheLoadTask.h"

#include "OrvixEnvironment.h"
#include "common/CommonSignals.h"
#include "common/utils/ColorKeys.h"
#include "common/utils/HashSet.h"
#include "common/utils/UrlUtils.h"
#include "platform/files/File.h"
#include "platform/log/Log.h"
#include "platform/zip/Zip.h"
#include "services/assets/AssetsHelper.h"
#include "starpak/utils/NativeStageMessage.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/DownloadAssetTaskMobile.h"
#include "ui/application/DownloadCachedAssetTask.h"
#include "ui/application/cache/OrvixFileCache.h"
#include "ui/application/loaders/RaraPakByteLoadTask_MobileCache.h"
#include "ui/application/loaders/ReadMediaBytesFromDiskTask.h"

static constinit Log logger(MobileCacheLoadTask::record);

Ref<HashSet> MobileCacheLoadTask::CrcValidatedURLs()
{
    // The set is shared by all tasks and is never destroyed, so it remains usable while other
    // static objects are torn down at exit.
    static auto& urls = *new Ref(make<HashSet>()->clearOnApplicationRestart());
    return urls;
}

// The key for the cache calls here. CrcValidatedURLs() holds the full _url instead, so the two
// must not be interchanged.
Text MobileCacheLoadTask::cachePath() const { return UrlUtils::removeHttpProtocolAndGetParams(_url); }

void MobileCacheLoadTask::setRetryId(int id)
{
    AbstractTask::setRetryId(id);
    // An existing download needs the new id at once; one created later takes it from retryId().
    if (_downloadTask)
        _downloadTask->setRetryId(id);
}

void MobileCacheLoadTask::load(bool forceDownload)
{
    createDownload(forceDownload);
    _downloadTask->execute();
}

void MobileCacheLoadTask::createDownload(bool forceDownload)
{
    _downloadTask = make<DownloadCachedAssetTask>(_id, _url, forceDownload);
    _downloadTask->setRetryId(retryId());
    // onDownloaded() takes the bytes from the download task after its success, so they must not be
    // disposed of by then.
    _downloadTask->setDisposeByteArrayOnSuccess(false);
    _downloadTask->getErrorSignal()->addOnce(this, &MobileCacheLoadTask::fail);
    _downloadTask->getCompleteSignal()->addOnce(this, &MobileCacheLoadTask::onDownloaded);
}

void MobileCacheLoadTask::onDownloaded()
{
    // Without a download, the bytes are still on disk. Freshly downloaded bytes skip
    // isUndamaged(), and their URL isn't recorded as checked.
    if (!_downloadTask->downloadOccurred()) {
        readFileFromCache();
        return;
    }
    _byteArray = _downloadTask->downloadTask()->byteArray();
    complete();
}

void MobileCacheLoadTask::complete()
{
    releaseTasks();
    dispatchComplete();
}

void MobileCacheLoadTask::fail(Text text)
{
    releaseTasks();
    dispatchError(text);
}

// Releases the tasks, because they keep this one as a listener.
void MobileCacheLoadTask::releaseTasks()
{
    _downloadTask = nullptr;
    _readTask = nullptr;
}

void MobileCacheLoadTask::readFileFromCache()
{
    _file = OrvixFileCache::instance()->getFile(cachePath());
    // The file may have been deleted by a clean-up, or by the system, which empties cache folders.
    if (!_file || !_file->exists()) {
        // A missing file leads to one forced download. If it is missing even after that, the task
        // fails, because trying again could go on forever.
        if (_downloadTask->forceDownload())
            fail(cachePath() + " is not in the cache");
        else
            downloadAgain();
        return;
    }
    // The read task fills this very object, so the result is in place when onRead() runs.
    _byteArray = make<Bytes>();
    _readTask = make<ReadMediaBytesFromDiskTask>(_file, _byteArray);
    _readTask->getCompleteSignal()->addOnce(this, &MobileCacheLoadTask::onRead);
    _readTask->getErrorSignal()->addOnce(this, &MobileCacheLoadTask::onReadFailed);
    read(_readTask);
}

void MobileCacheLoadTask::read(Ref<ReadMediaBytesFromDiskTask> readTask) { readTask->execute(); }

// Unlike a CRC mismatch, a read error ends this attempt instead of starting a download.
void MobileCacheLoadTask::onReadFailed(Text text)
{
    // Must come first, because otherwise another attempt would find the damaged file again.
    OrvixFileCache::instance()->deleteFile(cachePath());
    CommonSignals::PakReadIOError->dispatchInTurns(_url);
    fail(text);
}

void MobileCacheLoadTask::onRead()
{
    if (isUndamaged()) {
        complete();
        return;
    }
    _byteArray = nullptr;
    downloadAgain();
}

// load() is virtual, so a subclass's own download settings apply to this attempt, too.
void MobileCacheLoadTask::downloadAgain()
{
    OrvixFileCache::instance()->deleteFile(cachePath());
    load(true);
}

bool MobileCacheLoadTask::isUndamaged()
{
    if (OrvixEnvironment::current->isStudioMode() || CrcValidatedURLs()->contains(_url))
        return true;
    auto cache = OrvixFileCache::instance();
    Text expected = cache->getFileUncompressedCRC(cachePath());
    if (expected.isNull())
        expected = cache->getFileCRC(cachePath());
    // Without a usable CRC there is nothing to compare, so the file passes and is recorded below
    // like a checked one.
    if (AssetDownloadData::isCrc(expected))
        if (Text crc = Text::of(crc32Of(_byteArray)); crc != expected) {
            reportMismatch(crc, expected);
            return false;
        }
    CrcValidatedURLs()->add(_url);
    return true;
}

void MobileCacheLoadTask::reportMismatch(const Text& crc, const Text& expected) const
{
    logger.error("\n-  \n-  ### CRC Mismatch during read from disk! ### disk crc is {0} which is different than cache "
                 "crc: {1} ; disk file size: {2}\n-  pak: {3}\n-  corrupted cached file will be downloaded again\n-  ",
        crc, expected, _byteArray->size(), _url);
    if (ApplicationPm::isDevModeOrTestPlayer())
        NativeStageMessage::showNotification("!! Disk CRC Mismatch - save log for dev team !!", ColorKeys::red, 10000);
}
