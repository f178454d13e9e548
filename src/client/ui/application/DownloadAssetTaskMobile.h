#pragma once

#include "common/tasks/AbstractTask.h"

class File;
class FileBytesWriteTask;
class HttpLoad;
class IRaraPakUnCompressTask;
class LoadingStatus;
class PakCompressionType;

// Downloads a file into its place on the disk. An attempt that stalls, is too slow or brings the wrong bytes is
// followed by the next one; when the network fails, the retry session of the player's action decides.
class DownloadAssetTaskMobile : public AbstractTask {
    CLASS()
public:
    static constexpr int SECOND = 1000;
    // Of all downloads of the process, for the log.
    static inline double totalDownloadTime = 0, totalSizeKB = 0;
    static inline int count = 0;

    // The CRC-32 is decimal text. One character, or null, stands for none: then the URL may hold it.
    DownloadAssetTaskMobile(Text id, Text url, Text crc, Ref<File> file);

    // Once the file is in its place, before the complete signal.
    Ref<Signal<Ref<DownloadAssetTaskMobile>>> getDownloadCompleteSignal() const { return _downloadCompleteSignal; }

    PROPERTY Ref<File> file() const { return _file; }
    PROPERTY Ref<LoadingStatus> status() const { return _status; }
    // What came; of a compressed package, the unpacked one.
    PROPERTY Ref<Bytes> byteArray() const { return _byteArray; }
    PROPERTY void setDisposeByteArrayOnSuccess(bool dispose) { _disposeByteArrayOnSuccess = dispose; }
    void disposeByteArray() { _byteArray = nullptr; }
    // Null when nothing was packed.
    PROPERTY Ref<IRaraPakUnCompressTask> raraPakUnCompressTask() const { return _raraPakUnCompressTask; }

    // For testers: spoils what came.
    void messUpByteArrayForCrcTest();
    void destroy() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    // ---- An attempt ----
    void startDownload();
    void requestUrl();
    void onProgress(double loaded, double total);
    void watchLater();
    void checkProgress();
    void onLoaded();
    // Null when all is well.
    Text findFault();
    Text findCrcMismatch();
    void write();
    void onWritten(Ref<File> written);
    void onUnpacked(Ref<File> written, int startTime);
    void complete();

    // ---- Its failure ----
    void onErrorWithReason(Text reason, bool isNetworkError = false);
    void failForGood(Text failureText, Text reason);
    void askRetrySession();
    void onRetryResponse(Ref<RetryResponse> response);
    void retryDownload(bool fromStart);

    void disposeLoader(bool withBytes);
    void onRestart() { disposeLoader(true); }
    void dispose(bool withBytes);
    Text nativePath() const;

    Ref<List<int>> _downloadAttemptStaleTimeouts, _downloadAttemptMinKBPSs;
    Text _id;
    Text _url;
    // Without what keeps caches on the way from answering.
    Text _plainUrl;
    Ref<File> _file;
    Ref<HttpLoad> loader;
    Ref<LoadingStatus> _status;
    int _taskStartTime = 0;
    int _lastProgressUpdateTime = 0;
    int _lastProgressLogTime = 0;
    int _downloadStartTime = 0;
    // Duration in milliseconds.
    double _downloadTime = 0;
    int _attemptCount = 1;
    double _bytesLoadedSoFar = NaN, _bytesTotal = NaN;
    double _bytesAtLastProgress = 0;
    // The timer of the next look at the progress, or of the next attempt.
    unsigned _progressInfo = 0;
    Ref<FileBytesWriteTask> _fileBytesWriteTask;
    bool _disposeByteArrayOnSuccess = true;
    Ref<Bytes> _byteArray;
    Text _crc;
    bool _lastFailureWasCrcMismatch = false;
    int _crcMismatchCount = 0;
    // The server was reached, and has no such file.
    bool _isRefused = false;
    bool _crcValidationEnabled;
    // Duration in milliseconds.
    int _uncompressTime = -1;
    Ref<PakCompressionType> _pakCompressionType;
    Ref<IRaraPakUnCompressTask> _raraPakUnCompressTask;
    Ref<Signal<Ref<DownloadAssetTaskMobile>>> _downloadCompleteSignal = make<Signal<Ref<DownloadAssetTaskMobile>>>();
    // The session knows its members by name, and the URL may change.
    Text _retryName;
};
