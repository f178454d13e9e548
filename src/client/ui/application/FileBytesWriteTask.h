#pragma once

#include "common/tasks/AbstractTask.h"

class File;
class TaskExecutionQueue;

// Writes bytes into a file, in place of what was there. At most four do so at a time, unless they leave the queue out.
class FileBytesWriteTask : public AbstractTask {
    CLASS()
public:
    // From the offset on. The bytes are emptied at the end, good or bad, unless they are to be kept.
    FileBytesWriteTask(Ref<File> file, Ref<Bytes> bytes, int offset = 0, bool queue = true, bool clearByteArray = true);

    PROPERTY Ref<File> file() const { return _file; }
    PROPERTY Ref<Bytes> bytes() const { return _bytes; }
    PROPERTY bool clearByteArray() const { return _clearByteArray; }
    PROPERTY void setClearByteArray(bool clear) { _clearByteArray = clear; }
    void disposeByteArray();
    // A write that has begun goes on; one that still waits is forgotten.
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
    // Duration in milliseconds.
    int _timeTakenToWriteToStream = 0;
};
