#pragma once

#include "common/tasks/AbstractTask.h"

class File;
class FileBytesWriteTask;
class HttpLoad;
class IRaraPakUnCompressTask;
class LineShare;
class LoadingStatus;
class PakCompressionType;

// Downloads a file to the disk. If an attempt stalls, is too slow or delivers the wrong bytes, the next attempt begins.
// If the network fails, a RetrySession decides whether to try again, together with the other calls that belong to the
// same action of the player.
class DownloadAssetTaskMobile : public AbstractTask {
    CLASS()
public:
    static constexpr int SECOND = 1000;
    // Totals of all downloads since the program was started, for the log.
    static inline double totalDownloadTime = 0, totalSizeKB = 0;
    static inline int count = 0;

    // Creates a task that downloads the URL to `file`. `crc` is the expected CRC-32, a decimal number as text. If it is
    // null or a single character, the task looks for a CRC in the URL.
    DownloadAssetTaskMobile(Text id, Text url, Text crc, Ref<File> file);

    // Returns a signal that is dispatched when the file has been stored, just before the task's complete signal.
    Ref<Signal<Ref<DownloadAssetTaskMobile>>> getDownloadCompleteSignal() const { return _downloadCompleteSignal; }

    PROPERTY Ref<File> file() const { return _file; }
    PROPERTY Ref<LoadingStatus> status() const { return _status; }
    // The downloaded bytes. If the package was compressed, these are the unpacked ones.
    PROPERTY Ref<Bytes> byteArray() const { return _byteArray; }
    PROPERTY void setDisposeByteArrayOnSuccess(bool dispose) { _disposeByteArrayOnSuccess = dispose; }
    void disposeByteArray() { _byteArray = nullptr; }
    // The task that has unpacked the file, or null if the file wasn't compressed.
    PROPERTY Ref<IRaraPakUnCompressTask> raraPakUnCompressTask() const { return _raraPakUnCompressTask; }

    // Lets a running download change to another retry session, or to none if `id` is 0. If it is waiting for the
    // decision of its old session, it tries again at once.
    void setRetryId(int id) override;
    // For testers: replaces the downloaded bytes with wrong ones.
    void messUpByteArrayForCrcTest();
    void destroy() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    // ---- A download attempt ----
    void startDownload();
    void requestUrl();
    void onProgress(double loaded, double total);
    void checkProgressLater();
    void checkProgress();
    void onLoaded();
    // Check the downloaded bytes. Both functions return a description of what is wrong, or null.
    Text findFault();
    Text findCrcMismatch();
    void write();
    void onWritten(Ref<File> written);
    void onUnpacked(Ref<File> written, int startTime);
    void complete();

    // ---- When an attempt fails ----
    void onErrorWithReason(Text reason, bool isNetworkError = false);
    void failForGood(Text failureText, Text reason);
    void joinRetrySession();
    void leaveRetrySession();
    void reportToRetrySession();
    void onRetryResponse(Ref<RetryResponse> response);
    void retryDownload(bool fromStart, int delay);

    void disposeLoader(bool withBytes);
    void onRestart() { disposeLoader(true); }
    void dispose(bool withBytes);
    Text nativePath() const;

    Ref<List<int>> _downloadAttemptStaleTimeouts, _downloadAttemptMinKBPSs;
    Text _id;
    Text _url;
    // The URL without the parameter that is added after a CRC mismatch to bypass caches.
    Text _plainUrl;
    Ref<File> _file;
    Ref<HttpLoad> loader;
    Ref<LoadingStatus> _status;
    int _taskStartTime = 0;
    int _lastProgressLogTime = 0;
    int _downloadStartTime = 0;
    // How long the download took, in milliseconds.
    double _downloadTime = 0;
    int _attemptCount = 1;
    double _bytesLoadedSoFar = 0, _bytesTotal = NaN;
    const Ref<LineShare> _line;
    // Id of the timer for the next progress check or the next attempt.
    unsigned _progressInfo = 0;
    Ref<FileBytesWriteTask> _fileBytesWriteTask;
    bool _disposeByteArrayOnSuccess = true;
    Ref<Bytes> _byteArray;
    Text _crc;
    bool _lastFailureWasCrcMismatch = false;
    int _crcMismatchCount = 0;
    // Whether the server responded that it can't deliver the file.
    bool _isRefused = false;
    bool _crcValidationEnabled;
    // How long it took to unpack the file, in milliseconds.
    int _uncompressTime = -1;
    Ref<PakCompressionType> _pakCompressionType;
    Ref<IRaraPakUnCompressTask> _raraPakUnCompressTask;
    Ref<Signal<Ref<DownloadAssetTaskMobile>>> _downloadCompleteSignal = make<Signal<Ref<DownloadAssetTaskMobile>>>();
    // The name of this task in its RetrySession. It stays the same even if the URL changes.
    Text _retryName;
};
