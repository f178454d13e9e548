#pragma once

#include "ui/application/FileTransferTask.h"

class File;
class FileWork;

// Moves a file in the background.
class MoveFileTask : public FileTransferTask {
    CLASS()
public:
    MoveFileTask(Ref<File> sourceFile, Ref<File> targetFile) : FileTransferTask(sourceFile, targetFile, "Move") {}

protected:
    Ref<FileWork> start() override;
};

// Copies a file in the background.
class CopyFileTask : public FileTransferTask {
    CLASS()
public:
    CopyFileTask(Ref<File> sourceFile, Ref<File> targetFile) : FileTransferTask(sourceFile, targetFile, "Copy") {}

protected:
    Ref<FileWork> start() override;
};
