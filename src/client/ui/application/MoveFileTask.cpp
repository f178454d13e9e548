#include "ui/application/MoveFileTask.h"

#include "platform/files/File.h"

Ref<FileWork> MoveFileTask::start() { return _sourceFile->moveLater(_targetFile, true); }
Ref<FileWork> CopyFileTask::start() { return _sourceFile->copyLater(_targetFile, true); }
