#include "ui/application/MobileBackupLogFileTask.h"

#include "common/utils/HostVarsManager.h"
#include "platform/files/File.h"
#include "platform/log/Log.h"
#include "ui/application/Mobile.h"

static constinit Log logger(MobileBackupLogFileTask::record);

void MobileBackupLogFileTask::doBackup()
{
    auto folder = Mobile::findLogDir("logs", false);
    auto file = folder->resolve(HostVarsManager::getLogFile());
    auto previous = folder->resolve(HostVarsManager::getPrevLogFile());
    logger.info("logFile exist={0}, name={1}", file->exists(), file->nativePath());
    logger.info("Old logFile exist={0}, name={1}", previous->exists(), previous->nativePath());
    if (!file->exists()) {
        dispatchComplete();
        return;
    }
    logger.info("Found Log File from ={0}, to={1}", file->nativePath(), previous->nativePath());
    auto work = file->moveLater(previous, true);
    work->completed->addOnce(this, &MobileBackupLogFileTask::onMoved);
    work->failed->addOnce(this, [this, file, previous](Text failureText) {
        logger.error("Move Log File completed with error: {0}", failureText);
        copy(file, previous);
    });
}

void MobileBackupLogFileTask::onMoved()
{
    logger.info("Move Log File completed successfully");
    dispatchComplete();
}

// Copies the log if it can't be moved, because this run is going to overwrite it.
void MobileBackupLogFileTask::copy(Ref<File> file, Ref<File> previous)
{
    auto work = file->copyLater(previous, true);
    work->completed->addOnce(this, [this] { dispatchComplete(); });
    work->failed->addOnce(this, [this] { dispatchComplete(); });
}
