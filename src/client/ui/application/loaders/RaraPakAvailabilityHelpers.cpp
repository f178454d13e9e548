/*
 * Creates the tasks that put a package on disk and load its bytes, in one variant for the server
 * with a cache and one for installed files.
 */
#include "ui/application/loaders/RaraPakAvailabilityHelpers.h"

#include "common/tasks/NoOpTask.h"
#include "ui/application/DownloadCachedAssetTask.h"
#include "ui/application/loaders/RaraPakByteLoadTask_MobileCache.h"
#include "ui/application/loaders/RaraPakByteLoadTasks.h"

Ref<ITask> RaraPakAvailabilityHelper_MobileCache::createMediaDownloadToDiskTask(Text id, Text pakName)
{
    // Uses the same name conversion as the bytes task, so a later load looks for the same URL.
    return make<DownloadCachedAssetTask>(id, RaraPakByteLoadTask_MobileCache::getDownloadUrl(pakName));
}

Ref<IRaraPakBytesLoadTask> RaraPakAvailabilityHelper_MobileCache::createPakBytesLoadTask(Text id)
{
    return make<RaraPakByteLoadTask_MobileCache>(id);
}

Ref<ITask> RaraPakAvailabilityHelper_MobileApplicationDirectory::createMediaDownloadToDiskTask(Text, Text)
{
    // Installed packages are already on the device, so nothing is downloaded.
    return make<NoOpTask>();
}

Ref<IRaraPakBytesLoadTask> RaraPakAvailabilityHelper_MobileApplicationDirectory::createPakBytesLoadTask(Text)
{
    return make<RaraPakByteLoadTask_MobileApplicationDirectory>();
}
