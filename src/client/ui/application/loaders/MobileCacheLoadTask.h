#pragma once

#include "common/tasks/AbstractTask.h"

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
