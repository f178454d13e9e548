#pragma once

#include "gpu/IRaraPakBytesLoadTask.h"
#include "ui/application/loaders/MobileCacheLoadTask.h"

class ReadMediaBytesFromDiskTask;

class RaraPakByteLoadTask_MobileCache : public MobileCacheLoadTask, public virtual IRaraPakBytesLoadTask {
    CLASS()
public:
    explicit RaraPakByteLoadTask_MobileCache(Text id) : MobileCacheLoadTask(id) {}
    void setPakName(Text name) override { _pakName = name; }
    PROPERTY Ref<Bytes> byteArray() override { return _byteArray; }

    // Where the package with that name is: in the textures of this device, if there is such a file.
    static Text getDownloadUrl(Text name);

protected:
    void executeImpl(Ref<ExecutionContext> context) override;
    void load(bool forceDownload) override;
    void readFileFromCache() override;
    void read(Ref<ReadMediaBytesFromDiskTask> readTask) override;
    void fail(Text text) override;

private:
    Text _pakName;
    // It comes if this one can't be had; null for most.
    Text _overridden;
};
