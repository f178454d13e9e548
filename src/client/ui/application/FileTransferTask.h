#pragma once

#include "common/tasks/AbstractTask.h"

class File;
class FileWork;

// Base class of tasks that move or copy a file. An existing target file is replaced.
class FileTransferTask : public AbstractTask {
    CLASS()
protected:
    FileTransferTask(Ref<File> sourceFile, Ref<File> targetFile, Text verb);
    void executeImpl(Ref<ExecutionContext> context) override;
    virtual Ref<FileWork> start() = 0;

    Ref<File> _sourceFile, _targetFile;

private:
    void onDone();
    void onFailed(Text reason);
    void log(const char* outcome, Text reason = "") const;

    // The word for this task in messages: "Move" or "Copy".
    Text _verb;
};
