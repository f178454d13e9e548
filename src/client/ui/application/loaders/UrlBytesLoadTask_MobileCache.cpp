#include "ui/application/loaders/UrlBytesLoadTask_MobileCache.h"

#include "OrvixEnvironment.h"
#include "platform/log/Log.h"
#include "ui/application/DownloadAssetTaskMobile.h"
#include "ui/application/DownloadCachedAssetTask.h"

static constinit Log logger(UrlBytesLoadTask_MobileCache::record);

void UrlBytesLoadTask_MobileCache::executeImpl(Ref<ExecutionContext>)
{
    logger.debug("File URL which will be downloaded: {0}", _url);
    load(false);
}

void UrlBytesLoadTask_MobileCache::onDownloaded()
{
    // In studio environments, the file in the cache is used, which may differ from the downloaded one.
    if (OrvixEnvironment::current->isStudioMode()) {
        _downloadTask->disposeByteArray();
        readFileFromCache();
    } else {
        MobileCacheLoadTask::onDownloaded();
    }
}
