#pragma once

#include "common/tasks/AbstractTask.h"
#include "gpu/IRaraPakBytesLoadTask.h"
#include "ui/application/loaders/IUrlBytesLoader.h"

class DownloadCachedAssetTask;
class File;
class HashSet;
class ReadMediaBytesFromDiskTask;

// Brings the bytes of a server's file: as they are downloaded, or from the cache. A cached file is checked once in a
// run of the application; a damaged one is downloaded again.
class MobileCacheLoadTask : public AbstractTask {
    CLASS()
public:
    // The URLs whose files were right.
    PROPERTY static Ref<HashSet> CrcValidatedURLs();

protected:
    explicit MobileCacheLoadTask(Text id) : _id(id) {}

    virtual void load(bool forceDownload);
    void createDownload(bool forceDownload);
    virtual void onDownloaded();
    virtual void readFileFromCache();
    virtual void read(Ref<ReadMediaBytesFromDiskTask> readTask);
    virtual void fail(Text text);

    Text _url;
    Ref<DownloadCachedAssetTask> _downloadTask;
    Ref<ReadMediaBytesFromDiskTask> _readTask;
    Ref<File> _file;
    Ref<Bytes> _byteArray;

private:
    void complete();
    void forgetTasks();
    void onRead();
    void onReadFailed(Text text);
    void loadAnew();
    bool isRight();
    void reportMismatch(const Text& crc, const Text& expected) const;
    Text cachePath() const;

    Text _id;
};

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

class UrlBytesLoadTask_MobileCache : public MobileCacheLoadTask, public virtual IUrlBytesLoader {
    CLASS()
public:
    explicit UrlBytesLoadTask_MobileCache(Text id) : MobileCacheLoadTask(id) {}
    void setUrl(Text url) override { _url = url; }
    PROPERTY Ref<Bytes> byteArray() override { return _byteArray; }

protected:
    void executeImpl(Ref<ExecutionContext> context) override;
    void onDownloaded() override;
};
