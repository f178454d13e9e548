#pragma once

#include "common/tasks/AbstractTask.h"

class DownloadCachedAssetTask;
class File;
class HashSet;
class ReadMediaBytesFromDiskTask;

// Loads the bytes of a file on the server, by downloading it or from the cache. Each cached file is checked once per
// run of the application; a damaged one is downloaded again.
class MobileCacheLoadTask : public AbstractTask {
    CLASS()
public:
    // The URLs of cached files that have passed the check.
    PROPERTY static Ref<HashSet> CrcValidatedURLs();
    void setRetryId(int id) override;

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
    void releaseTasks();
    void onRead();
    void onReadFailed(Text text);
    void downloadAgain();
    bool isUndamaged();
    void reportMismatch(const Text& crc, const Text& expected) const;
    Text cachePath() const;

    Text _id;
};
