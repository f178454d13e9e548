#pragma once

#include "common/tasks/AbstractTask.h"

class AssetDownloadData;
class DownloadAssetTaskMobile;

// Brings a file into the cache, if it isn't there in the version that it shall have.
class DownloadCachedAssetTask : public AbstractTask {
    CLASS()
public:
    // Forced, it downloads in any case.
    DownloadCachedAssetTask(Text id, Text url, bool forceDownload = false);

    // ---- For those who hear of the completion; afterwards it is gone ----
    PROPERTY Ref<DownloadAssetTaskMobile> downloadTask() const { return _downloadTask; }
    PROPERTY bool downloadOccurred() const { return bool(_downloadTask); }
    void disposeByteArray();

    PROPERTY const Text& url() const { return _url; }
    PROPERTY bool forceDownload() const { return _forceDownload; }
    PROPERTY void setForceDownload(bool force) { _forceDownload = force; }
    // Not for those who want to read the bytes.
    PROPERTY bool disposeByteArrayOnSuccess() const { return _disposeByteArrayOnSuccess; }
    PROPERTY void setDisposeByteArrayOnSuccess(bool dispose) { _disposeByteArrayOnSuccess = dispose; }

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
