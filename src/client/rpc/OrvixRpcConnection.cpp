/*
 * Posts one request over HTTP and turns the loader's events into this object's signals. load()
 * starts the clock and either fails at once or connects to the loader. Completion or failure then
 * stops the clock, stores the text or the error, and passes the connection itself to the
 * listeners. destroy() closes the load and gives up the signals.
 */
#include "rpc/OrvixRpcConnection.h"

#include "com/kelvark/CoreUtils.h"
#include "common/ApplicationRestartSignal.h"
#include "common/retry/RetryManager.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/UrlUtils.h"
#include "platform/events/Event.h"
#include "platform/http/Http.h"
#include "platform/log/Log.h"

static constinit Log logger(OrvixRpcConnection::record);

OrvixRpcConnection::OrvixRpcConnection(bool logEnabled, Text rpcCallName)
    : _onResponseArrived(make<Signal<Ref<OrvixRpcConnection>>>()),
      _onRequestNetworkError(make<Signal<Ref<OrvixRpcConnection>>>()), _logEnabled(logEnabled),
      _rpcCallName(std::move(rpcCallName))
{
}

void OrvixRpcConnection::load(Ref<FormRequest> urlRequest)
{
    // The start time is never reset, so a connection can't be used again, even after a failure or
    // destroy().
    if (_callStartTime != -1)
        throw Error("SlotRPC already called");
    _callStartTime = CoreUtils::getTimer2();
    // This failure and the next one are dispatched before load() returns, so listeners must be
    // added before load() is called.
    if (RetryManager::networkDisabled) {
        onFailed("### Network is Disabled ###");
        return;
    }
    if (!UrlUtils::isTrusted(urlRequest->url)) {
        onFailed("outside of the labs, calls are only sent over https");
        return;
    }
    ApplicationRestartSignal::signal()->addOnce(this, &OrvixRpcConnection::destroy);
    _urlLoader = Http::the().post(urlRequest->url, urlRequest->data);
    _urlLoader->completed->add(this, &OrvixRpcConnection::onCompleted);
    _urlLoader->failed->add(this, &OrvixRpcConnection::onFailed);
    _urlLoader->statusReceived->add(this, &OrvixRpcConnection::onStatus);
    _urlLoader->progressed->add(this, &OrvixRpcConnection::onLoadProgress);
}

void OrvixRpcConnection::onCompleted()
{
    // Set before the dispatch, so that isOpen() is already false for the listeners and
    // callDuration() is valid: a start at 2000 and an end at 2350 give 350.
    _callEndTime = CoreUtils::getTimer2();
    _data = _urlLoader->answer->text();
    _onResponseArrived->dispatch(this);
}

void OrvixRpcConnection::onFailed(Text reason)
{
    _callEndTime = CoreUtils::getTimer2();
    _errorMessage = "FAILED Invoking RPC Connection: " + _rpcCallName + ". Reason: " + reason;
    logger.error("{0}", _errorMessage);
    _onRequestNetworkError->dispatch(this);
}

void OrvixRpcConnection::onStatus(int status)
{
    if (_logEnabled)
        logger.debug("HTTP Status Event: {0} Connection: {1}", status, _rpcCallName);
}

void OrvixRpcConnection::onLoadProgress(double bytesLoaded, double bytesTotal)
{
    // The signal exists only if somebody has asked for it through onProgress(); otherwise no event
    // object is made.
    if (_onProgress)
        _onProgress->dispatch(make<ProgressEvent>(bytesLoaded, bytesTotal));
}

Ref<Signal<Ref<ProgressEvent>>> OrvixRpcConnection::onProgress()
{
    if (!_onProgress)
        _onProgress = make<Signal<Ref<ProgressEvent>>>();
    return _onProgress;
}

void OrvixRpcConnection::destroy()
{
    // Null if load() never ran or failed early, or if destroy() has already run.
    if (_urlLoader)
        UrlUtils::closeSafely(_urlLoader);
    ApplicationRestartSignal::signal()->remove(this, &OrvixRpcConnection::destroy);
    _urlLoader = nullptr;
    _errorMessage = nullptr;
    _data = nullptr;
    _onResponseArrived = DestroyUtils::destroy(_onResponseArrived);
    _onRequestNetworkError = DestroyUtils::destroy(_onRequestNetworkError);
    _onProgress = DestroyUtils::destroy(_onProgress);
}
