#pragma once

#include "common/tasks/AbstractTask.h"

class AssetDownloadData;
class DownloadAssetTaskMobile;

// Downloads a file into the cache, unless the cache already has the right version.
class DownloadCachedAssetTask : public AbstractTask {
    CLASS()
public:
    // `id` names the file in the log. If forceDownload is true, the file is downloaded even if the cache already has
    // it.
    DownloadCachedAssetTask(Text id, Text url, bool forceDownload = false);

    // ---- For listeners of the complete signal; afterwards the download is released ----
    PROPERTY Ref<DownloadAssetTaskMobile> downloadTask() const { return _downloadTask; }
    PROPERTY bool downloadOccurred() const { return bool(_downloadTask); }
    void disposeByteArray();

    PROPERTY const Text& url() const { return _url; }
    PROPERTY bool forceDownload() const { return _forceDownload; }
    PROPERTY void setForceDownload(bool force) { _forceDownload = force; }
    // Whether the downloaded bytes are released after they were written. Set it to false to read them.
    PROPERTY bool disposeByteArrayOnSuccess() const { return _disposeByteArrayOnSuccess; }
    PROPERTY void setDisposeByteArrayOnSuccess(bool dispose) { _disposeByteArrayOnSuccess = dispose; }

    void setRetryId(int id) override;
    void cancel() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    Ref<DownloadAssetTaskMobile> createDownloadTaskIfNeeded();
    void registerFile();
    void onDownloadComplete();
    void onDownloadError(Text failureText);
    void end();

    Text _id;
    Ref<DownloadAssetTaskMobile> _downloadTask;
    Text _url;
    bool _disposeByteArrayOnSuccess = true;
    bool _forceDownload;
    Ref<AssetDownloadData> _data;
};
