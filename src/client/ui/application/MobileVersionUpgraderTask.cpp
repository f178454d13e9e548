#include "ui/application/MobileVersionUpgraderTask.h"

#include "platform/log/Log.h"
#include "pm/MobileVersionHelper.h"
#include "ui/application/cache/OrvixFileCache.h"

static constinit Log logger(MobileVersionUpgraderTask::record);

MobileVersionUpgraderTask::MobileVersionUpgraderTask(Text fromVersion, Text toVersion)
    : _fromVersion(fromVersion), _toVersion(toVersion)
{
}

void MobileVersionUpgraderTask::executeImpl(Ref<ExecutionContext>)
{
    logger.info("Mobile Version Upgraded - started. fromVersion={0}, toVersion={1}", _fromVersion, _toVersion);
    if (MobileVersionHelper::versionToNumberVersion(_toVersion, false) == MobileVersionHelper::V_3_6) {
        logger.info("upgradeToVersion_3_6: Deleting cache!");
        try {
            OrvixFileCache::instance()->deleteCache();
        } catch (const std::exception& error) {
            // The player can play although the cache wasn't deleted.
            logger.error("The cache could not be deleted: {0}", Error::from(error).stackText());
        }
    }
    logger.info("Mobile Version Upgraded - completed");
    dispatchComplete();
}
