/*
 * Starts a write and turns its outcome into the task's complete or error signal. With queueing,
 * executeImpl() runs twice: first it clears _queue and hands the task to the shared queue, then
 * the queue executes it again and the write begins. Both outcomes pass through end() before the
 * signal, so listeners find the bytes already cleared unless clearByteArray is false.
 */
#include "ui/application/FileBytesWriteTask.h"

#include "com/kelvark/CoreUtils.h"
#include "common/tasks/TaskExecutionQueue.h"
#include "platform/files/File.h"
#include "platform/log/Log.h"

static constinit Log logger(FileBytesWriteTask::record);

static Ref<TaskExecutionQueue> writes()
{
    // Never deleted, so that tasks that are destroyed while the program exits can still use the
    // queue.
    static auto& queue = *new Ref(make<TaskExecutionQueue>("FileBytesWriteTask", 4));
    return queue;
}

FileBytesWriteTask::FileBytesWriteTask(Ref<File> file, Ref<Bytes> bytes, int offset, bool queue, bool clearByteArray)
    : _file(file), _bytes(bytes), _offset(offset), _queue(queue), _clearByteArray(clearByteArray)
{
}

void FileBytesWriteTask::executeImpl(Ref<ExecutionContext>)
{
    // The queue executes the task again.
    if (std::exchange(_queue, false))
        writes()->enqueueTask(this);
    else
        write();
}

void FileBytesWriteTask::write()
{
    if (logger.isDebugEnabled())
        logger.debug("About to write file bytes to disk {0}, from offset {1};  Written_So_Far={2}", _file->nativePath(),
            _offset, _writtenSoFar++);
    _startTime = CoreUtils::getTimer2();
    Ref<FileWork> work;
    try {
        work = _file->writeLater(_bytes, _offset);
    } catch (const std::exception& error) {
        // The bytes have been released, or there are fewer than the offset.
        fail(Error::from(error).message());
        return;
    }
    // Covers only the call of writeLater(). The time until the file is written is logged in
    // onWritten().
    _timeTakenToWriteToStream = CoreUtils::getTimer2() - _startTime;
    work->completed->add(this, &FileBytesWriteTask::onWritten);
    work->failed->add(this, &FileBytesWriteTask::fail);
}

void FileBytesWriteTask::onWritten()
{
    if (logger.isDebugEnabled())
        logger.debug("File Written to disk {0}  time={1} (Stream Time={2})  full:{3}", _file->name(),
            CoreUtils::getTimer2() - _startTime, _timeTakenToWriteToStream, _file->nativePath());
    end();
    dispatchComplete();
}

void FileBytesWriteTask::fail(Text text)
{
    end();
    dispatchError(text);
}

void FileBytesWriteTask::end()
{
    if (_clearByteArray)
        disposeByteArray();
}

void FileBytesWriteTask::disposeByteArray()
{
    // Empties the Bytes object itself, so others who hold a reference to it lose the content too.
    // Further calls do nothing.
    if (_bytes)
        _bytes->clear();
    _bytes = nullptr;
}

void FileBytesWriteTask::destroy()
{
    writes()->removeTask(this);
    AbstractTask::destroy();
}
