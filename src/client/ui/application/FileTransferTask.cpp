/*
 * Executes the work that a subclass returns from start(), and passes its outcome on as the task's
 * complete or error signal. The subclass must not return null, because the result is used without
 * a check.
 */
#include "ui/application/FileTransferTask.h"

#include "platform/files/File.h"
#include "platform/log/Log.h"
#include "ui/application/MoveFileTask.h"

static constinit Log logger(FileTransferTask::record);

FileTransferTask::FileTransferTask(Ref<File> sourceFile, Ref<File> targetFile, Text verb)
    : _sourceFile(sourceFile), _targetFile(targetFile), _verb(verb)
{
}

void FileTransferTask::executeImpl(Ref<ExecutionContext>)
{
    auto work = start();
    work->completed->add(this, &FileTransferTask::onDone);
    work->failed->add(this, &FileTransferTask::onFailed);
}

void FileTransferTask::onDone()
{
    log("completed");
    dispatchComplete();
}

void FileTransferTask::onFailed(Text reason)
{
    log("failed", reason);
    // With the verb "Move", the text is "Can't move <source> to <target>: <reason>", with full
    // paths, whereas the log has only the file names.
    dispatchError("Can't " + _verb.toLower() + " " + _sourceFile->nativePath() + " to " + _targetFile->nativePath()
        + ": " + reason);
}

void FileTransferTask::log(const char* outcome, Text reason) const
{
    logger.info("{0} {1} = from: '{2}' to: '{3}'{4}", _verb, outcome, _sourceFile->name(), _targetFile->name(), reason);
}
