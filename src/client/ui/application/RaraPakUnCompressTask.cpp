#include "ui/application/RaraPakUnCompressTask.h"

#include "com/kelvark/CoreUtils.h"
#include "platform/extensions/Device.h"
#include "platform/files/File.h"
#include "platform/log/Log.h"
#include "platform/zip/Zip.h"
#include "starpak/definition/PakInformation.h"
#include "ui/application/FileBytesWriteTask.h"

static constinit Log logger(RaraPakUnCompressTask_Zip::record);

Ref<Bytes> ZipHelper::uncompress() { return Zip::unpack(_archive); }

RaraPakUnCompressTask_Zip::RaraPakUnCompressTask_Zip(Ref<File> file, Ref<PakCompressionType> pakCompressionType)
    : _file(file), _pakCompressionType(pakCompressionType)
{
}

void RaraPakUnCompressTask_Zip::executeImpl(Ref<ExecutionContext>)
{
    _startTime = CoreUtils::getTimer2();
    logger.debug("Reading compressed bytes from {0}", _file->nativePath());
    _reading = _file->readLater();
    _reading->completed->add(this, &RaraPakUnCompressTask_Zip::onRead);
    auto onFailed = [this](Text text) {
        _reading = nullptr;
        fail("Could not compressed bytes from read file " + _file->nativePath() + " error:\n " + text);
    };
    _reading->failed->add(this, onFailed);
}

void RaraPakUnCompressTask_Zip::onRead()
{
    auto archive = std::exchange(_reading, nullptr)->bytes;
    logger.debug("Compressed bytes read from file, now uncompressing - {0}", _file->nativePath());
    try {
        _bytes = uncompress(archive);
    } catch (const std::exception& error) {
        fail(
            "Could not uncompress bytes from file " + _file->nativePath() + " error " + Error::from(error).stackText());
        return;
    }
    archive->clear();
    logger.debug("Successfully uncompressed bytes from file, now writing new bytes to disk - {0}", _file->nativePath());
    auto writeTask = make<FileBytesWriteTask>(_file, _bytes, 0, true, false);
    auto onWritten = [this] {
        logger.debug("Successfully wrote uncompressed bytes to file {0} , time taken: {1} ms", _file->nativePath(),
            CoreUtils::getTimer2() - _startTime);
        dispatchComplete();
    };
    auto onFailed = [this](Text text) {
        fail("Could not write uncompressed bytes to " + _file->nativePath() + " error " + text);
    };
    writeTask->getCompleteSignal()->addOnce(this, onWritten);
    writeTask->getErrorSignal()->addOnce(this, onFailed);
    writeTask->execute();
}

Ref<Bytes> RaraPakUnCompressTask_Zip::uncompress(Ref<Bytes> archive)
{
    auto helper = make<ZipHelper>(archive);
    auto bytes = helper->uncompress();
    helper->dispose();
    return bytes;
}

Ref<Bytes> RaraPakUnCompressTask_NativeZip::uncompress(Ref<Bytes> archive)
{
    return NativeZip::the().uncompress(archive);
}

void RaraPakUnCompressTask_Zip::fail(Text text)
{
    logger.debug("{0}", text);
    dispatchError(text);
}
