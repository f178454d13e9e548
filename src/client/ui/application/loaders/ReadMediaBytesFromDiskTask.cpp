/*
 * Reads a file into a byte array without blocking the caller. executeImpl() starts the stream and
 * returns; onRead() or onFailed() later disposes of the stream and then reports the result. An
 * application restart also disposes of the stream, and that path itself reports nothing.
 */
#include "ui/application/loaders/ReadMediaBytesFromDiskTask.h"

#include "com/kelvark/CoreUtils.h"
#include "common/ApplicationRestartSignal.h"
#include "platform/files/File.h"
#include "platform/log/Log.h"

static constinit Log logger(ReadMediaBytesFromDiskTask::record);

ReadMediaBytesFromDiskTask::ReadMediaBytesFromDiskTask(Ref<File> file, Ref<Bytes> byteArray)
    : _file(file), _byteArray(byteArray)
{
}

void ReadMediaBytesFromDiskTask::executeImpl(Ref<ExecutionContext>)
{
    logger.info("Reading File to Byte Array {0}", _file->nativePath());
    _startTime = CoreUtils::getTimer2();
    if (!_byteArray)
        _byteArray = make<Bytes>();
    _fileStream = _file->readLater();
    _fileStream->completed->add(this, &ReadMediaBytesFromDiskTask::onRead);
    _fileStream->failed->add(this, &ReadMediaBytesFromDiskTask::onFailed);
    ApplicationRestartSignal::signal()->addOnce(this, &ReadMediaBytesFromDiskTask::disposeStream);
}

void ReadMediaBytesFromDiskTask::onRead()
{
    // Swapping avoids a copy of the data and keeps the Bytes object that the creator of the task
    // already holds.
    _byteArray->data.swap(_fileStream->bytes->data);
    char megabytes[32];
    std::snprintf(megabytes, sizeof megabytes, "%.2f", _byteArray->size() / 1024. / 1024.);
    logger.info("Media {0} - Successfully read bytes from disk. took {1} ms. ByteArray size: {2}MB", _file->url(),
        CoreUtils::getTimer2() - _startTime, megabytes);
    disposeStream();
    dispatchComplete();
}

void ReadMediaBytesFromDiskTask::onFailed(Text reason)
{
    logger.error("Media {0} - ERROR Reading File Bytes - {1}", _file->url(), reason);
    disposeStream();
    dispatchError(reason);
}

void ReadMediaBytesFromDiskTask::disposeStream()
{
    // Otherwise a restart would still call a finished task.
    ApplicationRestartSignal::signal()->remove(this, &ReadMediaBytesFromDiskTask::disposeStream);
    // The field is null before close() runs, so a repeated call does nothing.
    if (_fileStream)
        std::exchange(_fileStream, nullptr)->close();
}
