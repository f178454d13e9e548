#pragma once

#include "common/tasks/AbstractTask.h"

class File;
class TaskExecutionQueue;

// Writes bytes to a file and replaces its old content. At most four tasks write at the same time; those with queue =
// false don't wait for others.
class FileBytesWriteTask : public AbstractTask {
    CLASS()
public:
    // Writes the bytes from the offset on. Unless clearByteArray is false, the bytes are cleared at the end, even after
    // an error.
    FileBytesWriteTask(Ref<File> file, Ref<Bytes> bytes, int offset = 0, bool queue = true, bool clearByteArray = true);

    PROPERTY Ref<File> file() const { return _file; }
    PROPERTY Ref<Bytes> bytes() const { return _bytes; }
    PROPERTY bool clearByteArray() const { return _clearByteArray; }
    PROPERTY void setClearByteArray(bool clear) { _clearByteArray = clear; }
    void disposeByteArray();
    // Cancels the task if it is still waiting. A write that has begun is finished.
    void destroy() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void write();
    void onWritten();
    void fail(Text text);
    void end();

    static inline int _writtenSoFar = 0;

    Ref<File> _file;
    Ref<Bytes> _bytes;
    int _offset;
    bool _queue;
    bool _clearByteArray;
    int _startTime = 0;
    // How long it took to write the file, in milliseconds.
    int _timeTakenToWriteToStream = 0;
};
