#pragma once

#include "common/tasks/AbstractTask.h"

class File;
class FileWork;

// Reads a whole file beside the program. A restart cuts it off.
class ReadMediaBytesFromDiskTask : public AbstractTask {
    CLASS()
public:
    // Into the caller's buffer, or a new one.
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
