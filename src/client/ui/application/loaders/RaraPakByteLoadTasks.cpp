/*
 * Loads a package straight from a file, without a download or a CRC check. executeImpl() gets the
 * file from the virtual buildFile(), has it read into _byteArray and passes on the read task's
 * completion or error. The subclass changes only the choice of file.
 */
#include "ui/application/loaders/RaraPakByteLoadTasks.h"

#include "Platform.h"
#include "platform/files/File.h"
#include "platform/log/Log.h"
#include "starpak/definition/images/CtexType.h"
#include "ui/application/MobileFileUtils.h"
#include "ui/application/cache/ApplicationBundledAssets.h"
#include "ui/application/loaders/ReadMediaBytesFromDiskTask.h"

static constinit Log logger(RaraPakByteLoadTask_File::record);

void RaraPakByteLoadTask_File::executeImpl(Ref<ExecutionContext>)
{
    _file = buildFile();
    logger.debug("RaraPak file to load {0}  nativePath:{1}", _file->name(), _file->nativePath());
    _byteArray = make<Bytes>();
    auto readTask = make<ReadMediaBytesFromDiskTask>(_file, _byteArray);
    readTask->getCompleteSignal()->addOnce(this, &RaraPakByteLoadTask_File::dispatchComplete);
    readTask->forwardErrorTo(this);
    readTask->execute();
}

Ref<File> RaraPakByteLoadTask_File::buildFile() { return make<File>(_pakName); }

Ref<File> RaraPakByteLoadTask_MobileApplicationDirectory::buildFile()
{
    Text compressed = CtexType::current ? CtexType::current->convertUrl(_pakName) : Text();
    // An absolute path, such as "/data/a.starpak" or "c:/a.starpak", is not resolved against the
    // bundle's root.
    if (_pakName.startsWith("/") || _pakName.charAt(1) == ":") {
        auto file = compressed.isNull() ? nullptr : make<File>(compressed);
        return file && file->exists() ? file : make<File>(_pakName);
    }
    if (Platform::current && Platform::current->isEmulator())
        if (Text root = MobileFileUtils::readFileLine("c:/webapp-root-folder.txt"))
            return make<File>(root)->resolve("assets/mobile/1000.0.0/" + _pakName);
    auto bundle = ApplicationBundledAssets::getBundleRootDirectory();
    if (!compressed.isNull())
        if (auto file = bundle->resolve(compressed); file->exists())
            return file;
    // Existence is tested only for the compressed copy. If this file is missing, too, that shows
    // up when it is read.
    return bundle->resolve(_pakName);
}
