/*
 * Fetches one file over HTTP, checks it, writes it to disk and, if it is a compressed package,
 * unpacks it before moving it into place. Each step starts the next from a callback, so the task's
 * state lives in its fields between steps, and _status tells which callbacks still matter. An
 * attempt that goes wrong ends in onErrorWithReason(), which tries again, hands the decision to
 * the retry session or gives up. The progress check and the pause before a retry share one timer
 * id, so cancelling that id stops whichever is pending. After dispose() the URL, file and status
 * are null, and the task can't be started again.
 */
#include "ui/application/DownloadAssetTaskMobile.h"

#include "GameSignals.h"
#include "OrvixEnvironment.h"
#include "Platform.h"
#include "com/kelvark/CoreUtils.h"
#include "com/kelvark/JsonLogger.h"
#include "common/ApplicationRestartSignal.h"
#include "common/gui/dev/DownloadErrorPopup.h"
#include "common/loaders/LoadingStatus.h"
#include "common/retry/RetryManager.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "common/utils/UrlUtils.h"
#include "platform/files/File.h"
#include "platform/http/Http.h"
#include "platform/log/Log.h"
#include "platform/zip/Zip.h"
#include "pm/ClientActivityPm.h"
#include "services/assets/AssetsHelper.h"
#include "services/zip/ZipService.h"
#include "starpak/definition/RaraPak.h"
#include "ui/application/DownloadAssetConfiguration.h"
#include "ui/application/ErrorPopup.h"
#include "ui/application/FileBytesWriteTask.h"
#include "ui/application/LineShare.h"
#include "ui/application/MobileApplicationConfiguration.h"
#include "ui/application/RaraPakUnCompressTask.h"

static constinit Log logger(DownloadAssetTaskMobile::record);

// How long a file may stand still while others make progress that were requested at the same time or earlier. The
// server may send them first, so this isn't a failure.
constexpr int kLongestWaitForOthersMs = 60000;
constexpr int kBetweenWarningsMs = 10000;
constexpr int kBeforeRetryMs = 100;
// How often a file is tried if the network fails. The pauses become longer each time, from one second to eight, because
// a missing network fails immediately.
constexpr int kAttemptsWithoutNetwork = 5;

constexpr auto kStudioFolder = "/bremogaming/";

// Returns the URL on the designers' own server, if they use one.
static Text onDesignersServer(const Text& url)
{
    if (!OrvixEnvironment::current->isDesigners() || !Platform::current || !Platform::current->isAndroidOrIos())
        return url;
    Text server = MobileApplicationConfiguration::instance()->getDesignersAssetsServerUrl();
    if (server.isEmpty() || !url.contains(kStudioFolder) || url.contains("/bremogaming/static-data/"))
        return url;
    // The constant begins with a slash, so none is added after the server's name. Whatever stood
    // before the folder is dropped, and the rest, including parameters, stays.
    return "http://" + server + url.substring(url.indexOf(kStudioFolder));
}

// The limits are fetched once, here. DownloadAssetConfiguration::init() replaces its lists instead
// of changing them, so a task that already exists keeps its old limits. _plainUrl is copied from
// _url, which works only as long as _url is declared before it.
DownloadAssetTaskMobile::DownloadAssetTaskMobile(Text id, Text url, Text crc, Ref<File> file)
    : _downloadAttemptStaleTimeouts(DownloadAssetConfiguration::instance()->downloadAttemptStaleTimeouts()),
      _downloadAttemptMinKBPSs(DownloadAssetConfiguration::instance()->downloadAttemptMinKBPSs()), _id(id),
      _url(UrlUtils::convertHttpToHttps(url)), _plainUrl(_url), _file(file), _status(LoadingStatus::Ready),
      _line(make<LineShare>()), _crc(crc), _crcValidationEnabled(!OrvixEnvironment::current->isStudioMode())
{
    logger.info("Downloading {0} with crc: {1} to file: {2}", _url, crc, nativePath());
    if (notifyAspect<"DownloadAssetTaskMobile.DownloadAssetTaskMobile">(this))
        return;
    // In studio mode a CRC passed by the caller isn't checked, but one guessed from the URL
    // switches the check on in every mode.
    if (!AssetDownloadData::isCrc(_crc))
        if (Text guessed = UrlUtils::guessCrcFromURL(_url); !guessed.isNull()) {
            logger.info("Guessed CRC '{0}'", guessed);
            _crc = guessed;
            _crcValidationEnabled = true;
        }
    _url = _plainUrl = onDesignersServer(_url);
}

Text DownloadAssetTaskMobile::nativePath() const { return _file ? _file->nativePath() : "<error getting file path>"; }

void DownloadAssetTaskMobile::executeImpl(Ref<ExecutionContext>)
{
    _taskStartTime = CoreUtils::getTimer2();
    if (notifyAspect<"DownloadAssetTask.execute">(this))
        return;
    _retryName = "DownloadAssetTaskMobile-" + _url;
    joinRetrySession();
    startDownload();
}

// ---- A download attempt ----------------------------------------------------------------------------------

void DownloadAssetTaskMobile::startDownload()
{
    if (notifyAspect<"DownloadAssetTaskMobile.startDownload">(this))
        return;
    // Besides closing the old loader, this drops the bytes of the previous attempt. If they
    // stayed, onErrorWithReason() would take a later network failure for a file that had arrived,
    // and wouldn't ask the retry session.
    disposeLoader(true);
    logger.info("{0}", JsonLogger::format("Download Attempt", {"url", _url, "attempt", _attemptCount, "id", _id}));
    // Both flags describe the latest attempt only. A refusal left over from an earlier one would
    // make a lost connection look like an answer of the server.
    _lastFailureWasCrcMismatch = _isRefused = false;
    _status = LoadingStatus::Loading;
    ApplicationRestartSignal::signal()->addOnce(this, &DownloadAssetTaskMobile::onRestart);
    if (RetryManager::networkDisabled) {
        onErrorWithReason("### Network is Disabled ### " + _url, true);
        return;
    }
    // A path that isn't in the server's list of packages never becomes a full URL.
    if (!_url.contains("://")) {
        Text reason =
            "The server's list of packages lacks " + _url.replace("NO_BRAND_OR_CORE_FOUND", "(brand/EDITION or core)");
        // Another attempt would meet the same path, so this goes past onErrorWithReason() and its
        // retries.
        failForGood(reason, reason);
        return;
    }
    // Packages contain code.
    if (!UrlUtils::isTrusted(_url)) {
        onErrorWithReason("Outside the labs assets come over https only");
        return;
    }
    // The attempt's clock starts in requestUrl(), so time that passes before the line calls it
    // isn't counted as download time.
    _line->begin({this, &DownloadAssetTaskMobile::requestUrl});
}

void DownloadAssetTaskMobile::requestUrl()
{
    _downloadStartTime = _lastProgressLogTime = CoreUtils::getTimer2();
    checkProgressLater();
    loader = Http::the().get(_url);
    loader->progressed->add(this, &DownloadAssetTaskMobile::onProgress);
    loader->completed->add(this, &DownloadAssetTaskMobile::onLoaded);
    // 408 and 429 mean that the server is busy.
    loader->statusReceived->add(
        this, [this](int status) { _isRefused = status >= 400 && status < 500 && status != 408 && status != 429; });
    // The status has to arrive before the failure for this to work. A 404 counts as refused and
    // gets only the short pauses between attempts. A 429, a 500 or no answer at all counts as a
    // network error, which goes to the retry session if there is one.
    loader->failed->add(this, [this](Text reason) { onErrorWithReason(reason, !_isRefused); });
    notifyAspect<"DownloadAssetTask.starting">(this);
}

void DownloadAssetTaskMobile::onProgress(double loaded, double total)
{
    _line->receive(loaded);
    _bytesLoadedSoFar = loaded;
    _bytesTotal = total;
    // The total can be unknown, and then no progress is dispatched, but the line above has still
    // recorded that bytes arrived.
    if (total > 0)
        dispatchProgress(loaded / total);
}

void DownloadAssetTaskMobile::checkProgressLater()
{
    _progressInfo = TimeoutHelper::invokeLater({this, &DownloadAssetTaskMobile::checkProgress}, SECOND);
}

void DownloadAssetTaskMobile::checkProgress()
{
    // This ends the chain of checks once the bytes have been accepted, so writing and unpacking
    // have no time limit.
    if (_status != LoadingStatus::Loading)
        return;
    int now = CoreUtils::getTimer2();
    int staleTime = now - _line->lastProgressTime();
    int attemptTime = now - _downloadStartTime;
    // Attempts can outnumber the entries, because a failing network allows five; the last entry
    // then applies again. With 5000,10000,10000 the first attempt gets index 0 and 5000 ms, and
    // the fifth gets index 2 and 10000 ms. The index would be -1 for an empty list, which init()
    // prevents by using the defaults.
    int staleLimit = _downloadAttemptStaleTimeouts[std::min(_attemptCount, _downloadAttemptStaleTimeouts->size()) - 1];
    // Unlike the stale limit, the last entry isn't repeated. With the default list of just 50, the
    // first attempt needs 50 KB per second and the second has no minimum.
    int leastSpeed =
        _attemptCount <= _downloadAttemptMinKBPSs->size() ? _downloadAttemptMinKBPSs[_attemptCount - 1] : 0;

    // Both times start equal in requestUrl(), so attemptTime is above 10000 at the first warning
    // and the division below is sound. For example, 2048000 bytes in 20000 ms are 102.4 bytes per
    // ms, which is logged as 100 KB per second.
    if (now - _lastProgressLogTime > kBetweenWarningsMs) {
        _lastProgressLogTime = now;
        logger.warn("Downloading Asset url: {0} for {1} ms on this try!, Downloaded: {2}/{3},avgDownloadKBPS:{4} , "
                    "attemptCount: {5}",
            _url, attemptTime, toInt32(_bytesLoadedSoFar / 1024), toInt32(_bytesTotal / 1024),
            toInt32(_bytesLoadedSoFar / attemptTime * 1000 / 1024), _attemptCount);
    }
    Text timeout = "TIMEOUT downloading Asset's Bytes from: " + _url;
    // Suppose the limit is 5000 ms and this file has stood still for 7000. If no other download
    // progressed in the last 5000 ms, the attempt fails. If one did, this file keeps waiting,
    // subject to the speed check, and after 60000 ms it is requested anew without using up an
    // attempt.
    bool waitsForOthers = staleTime >= staleLimit && _line->othersProgressedAfter(now - staleLimit);
    if (waitsForOthers && staleTime >= kLongestWaitForOthersMs)
        retryDownload(true, kBeforeRetryMs);
    else if (!waitsForOthers && staleTime >= staleLimit)
        onErrorWithReason(timeout + "; Staled without progress for " + staleTime
            + " millis; Overall Time=" + attemptTime + " millis");
    else if (auto speed = _line->checkSpeed(leastSpeed))
        onErrorWithReason(timeout + "; Download KBPS is " + *speed + " and minimum KBPS is " + leastSpeed);
    else
        checkProgressLater();
}

void DownloadAssetTaskMobile::onLoaded()
{
    // Ends this download's share before the bytes are checked and stored. disposeLoader() calls
    // end() once more later, so ending twice has to be harmless.
    _line->end();
    _byteArray = loader->answer;
    if (notifyAspect<"DownloadAssetTask.processByteArray">(this))
        return;
    // _byteArray is already set here, so a fault found now is handled by the task's own attempts
    // and never reported to the retry session.
    if (Text fault = findFault(); !fault.isNull()) {
        onErrorWithReason(fault);
        return;
    }
    _status = LoadingStatus::Completed;
    logger.info("Download completed, writing to disk: {0}", nativePath());
    // Measured from executeImpl(), so it includes failed attempts and the pauses between them.
    _downloadTime = CoreUtils::getTimer2() - _taskStartTime;
    double sizeKB = _byteArray->size() / 1024.0;
    if (notifyAspect<"DownloadAssetTask.onDownloadComplete">(
            named("task", this, "downloadTime", _downloadTime, "sizeKB", sizeKB)))
        return;
    ++count;
    totalDownloadTime += _downloadTime;
    totalSizeKB += sizeKB;
    logger.info("Download Success @@@ {0} - downloadTime={1}, sizeKB={2}   (t={3},kb={4},c={5}) #download - {1}", _url,
        _downloadTime, sizeKB, totalDownloadTime, totalSizeKB, count);
    write();
}

// With a CRC, the bytes are compared unless validation is off. Without one, a package passes only
// in lab mode, while a file that isn't a package passes in any mode.
Text DownloadAssetTaskMobile::findFault()
{
    if (AssetDownloadData::isCrc(_crc))
        return _crcValidationEnabled ? findCrcMismatch() : Text();
    bool isTrusted = OrvixEnvironment::current->isLabMode() || !RaraPak::isRaraPak(_byteArray);
    return isTrusted ? Text() : Text("There is no CRC by which this package could be checked");
}

Text DownloadAssetTaskMobile::findCrcMismatch()
{
    // The two values are compared as text, so the expected CRC must be written in decimal, without
    // leading zeros.
    Text crc = Text::of(crc32Of(_byteArray));
    bool matches = crc == _crc;
    logger.info(
        "CRC for given ByteArray is '{0}' , compared to given crc '{1}' ... is match? -> {2}", crc, _crc, matches);
    if (matches)
        return nullptr;
    // Makes retryDownload() change the URL for the next attempt. The counter rises only there, so
    // the message for the first mismatch says #0.
    _lastFailureWasCrcMismatch = true;
    ClientActivityPm::staticLogClientError("CRC_FAILED_MOBILE_" + _url);
    return "CRC Mismatch! - Downloaded bytes CRC " + crc + " is different than expected " + _crc + ", CRC mismatch #"
        + _crcMismatchCount;
}

void DownloadAssetTaskMobile::messUpByteArrayForCrcTest()
{
    // The length is given because the text begins with a zero character, at which a plain C string
    // would end: 2 control characters and 8 letters make 10. The literal is split because the C of
    // CRC would otherwise be read as another hex digit of \x08.
    constexpr std::string_view kMess("\0\x08"
                                     "CRC_MESS",
        10);
    if (_byteArray)
        _byteArray->data.assign(kMess.begin(), kMess.end());
}

void DownloadAssetTaskMobile::write()
{
    // An uncompressed file goes straight to its final place, starting at byte 0. A compressed
    // package goes to a file of its own next to it, and its offset is passed on to the write task.
    auto target = _file;
    int offset = 0;
    if (auto compression = RaraPak::checkCompressedPak(_byteArray)) {
        logger.info(
            "Downloaded RaraPak is compressed, will uncompress after writing to file: {0}", compression->toString());
        _pakCompressionType = compression->pakCompressionType;
        offset = compression->offset;
        // If the process is killed before the file is unpacked, there must be nothing that looks like the package.
        target = _file->aside(taskId());
    }
    // If a folder is in the file's place, it is removed. If that fails, the error of writing the file explains why.
    if (target->isDirectory())
        turn([&] { target->remove(); });
    _fileBytesWriteTask = make<FileBytesWriteTask>(target, _byteArray, offset, true, false);
    _fileBytesWriteTask->getCompleteSignal()->addOnce(this, [this, target] { onWritten(target); });
    // A storage failure repeats the whole download, since the next attempt drops the bytes.
    _fileBytesWriteTask->getErrorSignal()->addOnce(
        this, [this](Text text) { onErrorWithReason(ErrorPopup::STORAGE_FAILURE + text); });
    _fileBytesWriteTask->execute();
}

void DownloadAssetTaskMobile::onWritten(Ref<File> written)
{
    // Without a compression type the file has been written to its final place, and nothing is left
    // to move.
    if (!_pakCompressionType) {
        complete();
        return;
    }
    logger.info("Uncompressing file: {0}", nativePath());
    int startTime = CoreUtils::getTimer2();
    if (ZipService::active)
        _raraPakUnCompressTask = make<RaraPakUnCompressTask_NativeZip>(written, _pakCompressionType);
    else
        _raraPakUnCompressTask = make<RaraPakUnCompressTask_Zip>(written, _pakCompressionType);
    _raraPakUnCompressTask->getCompleteSignal()->addOnce(
        this, [this, written, startTime] { onUnpacked(written, startTime); });
    _raraPakUnCompressTask->getErrorSignal()->addOnce(
        this, [this](Text text) { onErrorWithReason("File uncompress error: " + text); });
    _raraPakUnCompressTask->execute();
}

void DownloadAssetTaskMobile::onUnpacked(Ref<File> written, int startTime)
{
    // The move comes last, so the final path receives the package only after unpacking has
    // succeeded.
    try {
        written->moveTo(_file, true);
    } catch (const Error& error) {
        onErrorWithReason(ErrorPopup::STORAGE_FAILURE + error.message());
        return;
    }
    _uncompressTime = CoreUtils::getTimer2() - startTime;
    // From here on byteArray() returns the unpacked content, from which DownloadCachedAssetTask
    // computes the CRC that it stores in the cache.
    _byteArray = _raraPakUnCompressTask->uncompressedBytes();
    complete();
}

void DownloadAssetTaskMobile::complete()
{
    try {
        // Listeners read file(), status(), byteArray() and the unpack task, so this must come
        // before dispose(), which clears them. An exception from a listener, for example while the
        // file is being registered in the cache, counts as a failed attempt.
        _downloadCompleteSignal->dispatch(this);
    } catch (const std::exception& error) {
        onErrorWithReason("The file can't be used: " + Error::from(error).message());
        return;
    }
    if (notifyAspect<"DownloadAssetTask.onWriteComplete">(this))
        return;
    logger.info("{0}",
        JsonLogger::format("Download Complete",
            {"url", _url, "downloadTime", _downloadTime, "downloadSize", _byteArray ? _byteArray->size() : 0, "file",
                nativePath(), "uncompressTime", _uncompressTime, "attempt", _attemptCount, "id", _id}));
    dispose(_disposeByteArrayOnSuccess);
    dispatchComplete();
}

// ---- When an attempt fails -------------------------------------------------------------------------------

void DownloadAssetTaskMobile::onErrorWithReason(Text reason, bool isNetworkError)
{
    if (notifyAspect<"DownloadAssetTask.onErrorWithReason">(named("task", this, "error", reason)))
        return;
    Text failureText = "Download ERROR: " + _url + ", attempt: " + _attemptCount + " - error message: " + reason;
    Text stars = "**@!\n**@!\n**@!\n**@!\n**@!\n**@!\n**@!\n**@!\n";
    logger.error(".\n*@!\n{0}*{1}*@!\n{0}*", stars, failureText);
    logger.error("{0}",
        JsonLogger::format("Download Error", {"url", _url, "attempt", _attemptCount, "id", _id, "message", reason}));
    // If the server has refused the file, or if it has arrived but can't be used, a retry session would blame the
    // network or try for ever.
    bool hasSession = retryId() > 0 && !_isRefused && !_byteArray;
    // A network error goes to the session at once. Without a session it is tried five times, with
    // pauses of 1000, 2000, 4000 and 8000 ms, since 1000 is shifted by the attempt number minus
    // one. Other errors, such as a stall, get as many attempts as there are stale timeouts, 100 ms
    // apart, and only then reach the session. When neither way is open, the task fails for good.
    if (isNetworkError && hasSession)
        reportToRetrySession();
    else if (_attemptCount < (isNetworkError ? kAttemptsWithoutNetwork : _downloadAttemptStaleTimeouts->size()))
        retryDownload(false, isNetworkError ? 1000 << (_attemptCount - 1) : kBeforeRetryMs);
    else if (hasSession)
        reportToRetrySession();
    else
        failForGood(failureText, reason);
}

void DownloadAssetTaskMobile::failForGood(Text failureText, Text reason)
{
    logger.error("!!! NO MORE RETRIES, Download Failed !!! - {0}", failureText);
    logger.error("{0}", JsonLogger::format("Download Error Final", {"url", _url, "attempt", _attemptCount, "id", _id}));
    ClientActivityPm::staticLogClientError("FILE_DOWNLOAD_FAILED_MOBILE_\n" + _url + "\nerror=" + reason);
    DownloadErrorPopup::showMessage(_url, reason);
    // If an aspect takes over below, the task stays in this state undisposed, and setRetryId()
    // with a new id can still restart it.
    _status = LoadingStatus::Failed;
    if (notifyAspect<"DownloadAssetTask.failed">(this))
        return;
    dispose(true);
    dispatchError(failureText);
}

// With id 0, later network errors use the task's own attempts. The base class's setter is called
// because the override would leave and join sessions again.
void DownloadAssetTaskMobile::joinRetrySession()
{
    // The popup that asked for the package may have been closed, and its session has ended with it.
    if (!notifyAspect<"DownloadAssetTaskMobile.initRetries">(this) && retryId() > 0
        && !RetryManager::registerToSession(retryId(), _retryName, {this, &DownloadAssetTaskMobile::onRetryResponse}))
        AbstractTask::setRetryId(0);
}

void DownloadAssetTaskMobile::leaveRetrySession()
{
    // The callback has to be the same as the one registered in joinRetrySession().
    if (retryId() > 0)
        RetryManager::unregisterFromSession(retryId(), {this, &DownloadAssetTaskMobile::onRetryResponse});
}

void DownloadAssetTaskMobile::setRetryId(int id)
{
    if (id == retryId())
        return;
    // After dispose() the status is null, so a finished task joins no session. The old session
    // must be left before the id changes, because leaving and joining both read retryId().
    bool isRunning = _status && _status != LoadingStatus::Ready;
    if (isRunning)
        leaveRetrySession();
    AbstractTask::setRetryId(id);
    if (isRunning)
        joinRetrySession();
    if (_status == LoadingStatus::Failed)
        onRetryResponse(RetryResponse::createRetry());
}

void DownloadAssetTaskMobile::reportToRetrySession()
{
    // Only the loader is released. The URL and the file are kept, so that a positive answer of the
    // session can start the download again.
    disposeLoader(true);
    _status = LoadingStatus::Failed;
    if (!notifyAspect<"DownloadAssetTaskMobile.dispatchNetworkErrorToRetryManager">(this))
        RetryManager::onNetworkError(retryId(), _retryName);
}

void DownloadAssetTaskMobile::onRetryResponse(Ref<RetryResponse> response)
{
    if (notifyAspect<"DownloadAssetTaskMobile.onRetryResponse">(this, response))
        return;
    if (response->retry) {
        // Starts again at attempt 1, so the player's decision brings a full new set of attempts.
        retryDownload(true, kBeforeRetryMs);
        return;
    }
    dispose(true);
    dispatchError("Retry Cancel");
}

void DownloadAssetTaskMobile::retryDownload(bool fromStart, int delay)
{
    if (!fromStart)
        GameSignals::instance->reconnectingMessage->dispatch();
    if (notifyAspect<"DownloadAssetTask.retryDownload">(this))
        return;
    disposeLoader(true);
    _bytesLoadedSoFar = 0;
    _bytesTotal = -1;
    if (fromStart) {
        _attemptCount = 1;
        _crcMismatchCount = 0;
    } else {
        ++_attemptCount;
        // The parameter is added to _plainUrl, not to the current URL, so it is replaced instead
        // of piling up: the first mismatch gives the value 1, the second 2.
        if (_lastFailureWasCrcMismatch)
            _url = UrlUtils::joinUrlAndVersion(_plainUrl, "crc_mismatch", Text::of(++_crcMismatchCount));
    }
    logger.error("{0}",
        JsonLogger::format(
            "Download Retry", {"url", _url, "attempt", _attemptCount, "id", _id, "retryFromStart", fromStart}));
    _progressInfo = TimeoutHelper::invokeLater({this, &DownloadAssetTaskMobile::startDownload}, delay);
}

// ---- The end -------------------------------------------------------------------------------------------------

void DownloadAssetTaskMobile::disposeLoader(bool withBytes)
{
    if (notifyAspect<"DownloadAssetTask.disposeLoader">(this))
        return;
    ApplicationRestartSignal::signal()->remove(this, &DownloadAssetTaskMobile::onRestart);
    TimeoutHelper::clearTimeoutById(std::exchange(_progressInfo, 0));
    // The field is emptied before close() runs, so anything that close() triggers finds no loader
    // here.
    if (loader)
        std::exchange(loader, nullptr)->close();
    _line->end();
    // The bytes are released, not cleared, because a file may still be written from them.
    if (withBytes)
        _byteArray = nullptr;
}

void DownloadAssetTaskMobile::dispose(bool withBytes)
{
    // Must come first, because it stops the timer and the request, whose callbacks use the fields
    // cleared below. The null file tells destroy() that the task has ended, and the null status
    // tells setRetryId() the same.
    disposeLoader(withBytes);
    _url = nullptr;
    _file = nullptr;
    _status = nullptr;
    _fileBytesWriteTask = DestroyUtils::destroy(_fileBytesWriteTask);
    _raraPakUnCompressTask = DestroyUtils::destroy(_raraPakUnCompressTask);
    _downloadCompleteSignal = DestroyUtils::destroy(_downloadCompleteSignal);
    leaveRetrySession();
}

void DownloadAssetTaskMobile::destroy()
{
    // destroy() can be called again after the task has ended.
    if (_file)
        dispose(true);
    AbstractTask::destroy();
}
