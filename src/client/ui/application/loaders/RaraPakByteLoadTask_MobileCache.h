#pragma once

#include "gpu/IRaraPakBytesLoadTask.h"
#include "ui/application/loaders/MobileCacheLoadTask.h"

class ReadMediaBytesFromDiskTask;

// Loads the bytes of a package from the server or from the cache.
class RaraPakByteLoadTask_MobileCache : public MobileCacheLoadTask, public virtual IRaraPakBytesLoadTask {
    CLASS()
public:
    explicit RaraPakByteLoadTask_MobileCache(Text id) : MobileCacheLoadTask(id) {}
    void setPakName(Text name) override { _pakName = name; }
    PROPERTY Ref<Bytes> byteArray() override { return _byteArray; }

    // Returns the URL of the package. If there is a copy with compressed textures for this device, returns the URL of
    // that.
    static Text getDownloadUrl(Text name);

protected:
    void executeImpl(Ref<ExecutionContext> context) override;
    void load(bool forceDownload) override;
    void readFileFromCache() override;
    void read(Ref<ReadMediaBytesFromDiskTask> readTask) override;
    void fail(Text text) override;

private:
    Text _pakName;
    // The package that this one replaces, or null for most packages. It is loaded if this one can't be.
    Text _overridden;
};
