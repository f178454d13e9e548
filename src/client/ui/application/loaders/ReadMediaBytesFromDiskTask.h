#pragma once

#include "common/tasks/AbstractTask.h"

class File;
class FileWork;

// Reads a whole file in the background. A restart cancels it.
class ReadMediaBytesFromDiskTask : public AbstractTask {
    CLASS()
public:
    // `byteArray` is the buffer into which the file is read. If it is null, a new one is created.
    explicit ReadMediaBytesFromDiskTask(Ref<File> file, Ref<Bytes> byteArray = nullptr);
    PROPERTY Ref<Bytes> byteArray() const { return _byteArray; }

    void disposeStream();
    void cancel() override { disposeStream(); }

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void onRead();
    void onFailed(Text reason);

    Ref<File> _file;
    Ref<Bytes> _byteArray;
    Ref<FileWork> _fileStream;
    int _startTime = 0;
};
