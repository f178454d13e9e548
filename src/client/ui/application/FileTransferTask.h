#pragma once

#include "common/tasks/AbstractTask.h"

class File;
class FileWork;

// Puts a file in the place of another one. A subclass says how.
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

    // As "Move".
    Text _verb;
};
