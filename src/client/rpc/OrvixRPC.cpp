/*
 * Sends one call to the game server, repeats it after timeouts and network errors, and gives the
 * first usable answer to the callbacks. call() builds the request and sends the first attempt.
 * Each attempt has its own connection, but they share one form and request id, and an earlier
 * attempt can still be answered after a later one was sent. `_responseConnection` marks that an
 * answer was accepted and `_disposed` that the call is over; timers and connection events check
 * both before they act. Success, failure and cancellation lead to dispose().
 */
#include "rpc/OrvixRPC.h"

#include "Brand.h"
#include "ConnectionType.h"
#include "GameProperties.h"
#include "HostGame.h"
#include "Platform.h"
#include "com/kelvark/CoreUtils.h"
#include "com/kelvark/JsonLogger.h"
#include "common/retry/RetryManager.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/CollectionUtils.h"
#include "common/utils/GUID.h"
#include "common/utils/HashSet.h"
#include "common/utils/HostVarsManager.h"
#include "common/utils/NumberFormatUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "common/utils/UrlUtils.h"
#include "platform/events/Event.h"
#include "platform/http/Http.h"
#include "platform/log/Log.h"
#include "rpc/OrvixRPCResponse.h"
#include "rpc/OrvixRpcConfiguration.h"
#include "rpc/dynamicObjects/IValueHolder.h"
#include "rpc/serialization/JSONDecoder.h"
#include "runtime/Retire.h"

static constinit Log logger(OrvixRPC::record);

// If an attempt fails while an earlier one can still be answered, this time passes before the next step.
constexpr int kForEarlierAttemptsMs = 2000;

// Logging is decided here, so an endpoint must be in disabledOrvixRPCs() before the call is
// created.
OrvixRPC::OrvixRPC(Text facade, Text method, Ref<OrvixRPCObject> request, Callback callback)
    : _facade(std::move(facade)), _requestObject(std::move(request)), _method(std::move(method)),
      _attemptTimeouts(OrvixRpcConfiguration::instance()->defaultOperationsAttemptTimeouts()),
      _reconnectingMessageTimeoutMs(OrvixRpcConfiguration::instance()->defaultReconnectingMessageTimeout()),
      _logEnabled(disabledOrvixRPCs()->missing(fullEndpoint()))
{
    if (_sessionId.isNull())
        _sessionId = GUID::create();
    if (callback)
        addCallback(callback);
    // The host's handler is registered first, so it sees an error before the handlers that the
    // caller adds.
    onError(HostGame::the().handleCallError);
}

Ref<HashSet> OrvixRPC::disabledOrvixRPCs()
{
    // The set is never deleted, so it stays usable while other static objects are destroyed at
    // exit.
    static const auto& endpoints = *new Ref(make<HashSet>());
    return endpoints;
}

// ---- Before the call ----

Ref<OrvixRPC> OrvixRPC::addCallback(Callback callback)
{
    _callbacks->push(std::move(callback));
    return this;
}

Ref<OrvixRPC> OrvixRPC::onError(ErrorCallback errorCallback)
{
    _errorCallbacks->push(std::move(errorCallback));
    return this;
}

Ref<OrvixRPC> OrvixRPC::onCancel(Function<void()> cancelCallback)
{
    _cancelCallbacks->push(std::move(cancelCallback));
    return this;
}

Ref<OrvixRPC> OrvixRPC::onFailure(Function<void()> callback)
{
    // One callback serves both ways to end without a usable answer: a cancelled retry and an
    // error. Returning true marks the error as handled, so fail() doesn't pass it to the host,
    // even if the callback was skipped.
    return onCancel(callback)->onError({this, [this, callback] {
                                            if (!hasEnded(callback))
                                                callback();
                                            return true;
                                        }});
}

Ref<OrvixRPC> OrvixRPC::ignoreErrors()
{
    // A second call adds no second handler. The flag also keeps initRetries() from setting up the
    // default retry.
    if (std::exchange(_ignoreErrors, true))
        return this;
    return onError([] { return true; });
}

Ref<OrvixRPC> OrvixRPC::withRetries(Ref<RetryType> retryType, Function<void()> retryResponseCallback)
{
    // A call takes part in one retry session at most. If there is one already, this request is
    // ignored together with its callback.
    if (_retryId != 0)
        return this;
    if (retryResponseCallback)
        onCancel(retryResponseCallback);
    _retryId = RetryManager::createRetrySession(retryType, retryName(), {this, &OrvixRPC::onRetryResponse});
    // Tells initRetries() that the registration is done. An id that was set in another way still
    // has to be registered there.
    _isInSession = _retryId != 0;
    return this;
}

Ref<OrvixRPC> OrvixRPC::setAttemptTimeouts(Rest timeouts)
{
    // The timeouts can be passed one by one or as a single list: (5000, 8000) and one list of both
    // numbers mean the same. Their count is the number of attempts, and -1 means that an attempt
    // has no time limit.
    bool isList = timeouts->size() == 1 && timeouts->first().as<ListBase>();
    _attemptTimeouts = CollectionUtils::toIntVector(isList ? timeouts->first() : Value(timeouts));
    if (_attemptTimeouts->isEmpty())
        throw Error("At least one timeout must be provided!");
    return this;
}

Ref<OrvixRPC> OrvixRPC::setReconnectingMessageTimeout(int milliseconds)
{
    _reconnectingMessageTimeoutMs = milliseconds;
    return this;
}

// Creates a signal when it is first asked for. A null signal thus means that nobody listens, which
// the code uses to skip work.
template <class S> static Ref<S> madeOnce(Ref<S>& signal)
{
    if (!signal)
        signal = make<S>();
    return signal;
}

Ref<Signal<Ref<OrvixRPC>>> OrvixRPC::onSuccess() { return madeOnce(_onSuccess); }
// Ask for this signal before call(), because an attempt only forwards its progress if the signal
// exists when it is sent.
Ref<Signal<Ref<ProgressEvent>>> OrvixRPC::onProgress() { return madeOnce(_onProgress); }
Ref<Signal<>> OrvixRPC::reconnectingMessage() { return madeOnce(_reconnectingMessage); }

// ---- The request ----

void OrvixRPC::call()
{
    // The start time is -1 until the first call. An object can't be used for a second call, since
    // its times, attempts and answer belong to one.
    if (_callStartTime != -1)
        throw Error("SlotRPC already called");
    _callStartTime = CoreUtils::getTimer2();
    initRetries();
    makeCall();
}

void OrvixRPC::initRetries()
{
    if (notifyAspect<"OrvixRPC.initRetries">(this))
        return;
    // If the session doesn't accept this call, the id goes back to 0, so that the default retry
    // below can still apply.
    if (_retryId != 0 && !_isInSession
        && !RetryManager::registerToSession(_retryId, retryName(), {this, &OrvixRPC::onRetryResponse}))
        _retryId = 0;
    if (_retryId == 0 && RetryManager::registerDefaultRetry && !_ignoreErrors)
        withRetries(RetryType::Automatic);
}

void OrvixRPC::makeCall()
{
    if (notifyAspect<"OrvixRPC.makeCall">(this))
        return;
    // The text of the request is made once, before the first attempt. Later attempts send the same
    // text, even if the request object changes meanwhile.
    createRequestJSON();
    notifyAspect<"OrvixRPC.createRequestJSON.after">(this);
    sendRequestToServer();
}

void OrvixRPC::createRequestJSON()
{
    if (notifyAspect<"OrvixRPC.createRequestJSON.before">(this))
        return;
    if (!_requestObject) {
        // A call without a request object still sends valid JSON as its parameter.
        _requestAsJSONString = "null";
        return;
    }
    auto json = _requestObject->toJSONObject();
    // A handler that returns true must have set the text of the request itself.
    if (!notifyAspect<"OrvixRPC.createRequestJSON.handleJSONObject">(named("orvixRPC", this, "jsonObject", json)))
        _requestAsJSONString = json->asString();
}

void OrvixRPC::createUrlRequest()
{
    _requestId = HostGame::the().playerId() + "_" + _sessionId + "_#" + _requestId_RunningNumber++ + "_"
        + CoreUtils::getTimer2();

    Text address = joinUrls(HostVarsManager::getString("orvixRPC_address"), "orvix-rpc");
    // The address is turned into HTTPS even if it is configured with HTTP.
    _urlRequest = make<FormRequest>(UrlUtils::convertHttpToHttps(address));
    auto form = _urlRequest->data;
    form->set("OrvixRPC_facade", _facade);
    form->set("OrvixRPC_method", _method);
    form->set("OrvixRPC_param", _requestAsJSONString);
    form->set("OrvixRPC_DTO_TypeId", _requestObject ? _requestObject->getOrvixId() : "void");
    form->set("OrvixRPC_requestId", _requestId);
    form->set("client_type", Platform::current->getServerClientType()->name());
    form->set("client_version", HostVarsManager::getApplicationVersion());
    form->set("platform", Platform::current->name());
    form->set("brand", Brand::current->lowerCasedProgramName());
    form->set("connectionType", HostGame::the().connectionType()->name());
    form->set("sessionId", _sessionId);
    // The last two fields are left out if they have no value, instead of being sent empty.
    if (Text device = GameProperties::getDeviceNativeId())
        form->set("device_uuid", device);
    if (Text signedRequest = HostVarsManager::getString("signed_request"))
        form->set("client_signed_request", signedRequest);
}

// ---- Attempts ----

void OrvixRPC::noteSent()
{
    // The number must be taken before the request object gets it. `ended` is still 0 there;
    // tellEnd() fills it in later.
    _callTimes.sent = CallTimes::next();
    if (auto* request = dynamic_cast<BaseOrvixRPCObject*>(_requestObject.get()))
        request->setCallTimes(_callTimes);
    HostGame::the().callSent(this);
}

int OrvixRPC::duration() const { return CoreUtils::getTimer2() - _callStartTime; }

static Text sizeOf(const Text& text) { return NumberFormatUtils::formatNumber(text.isNull() ? 0 : text.length()); }

void OrvixRPC::sendRequestToServer()
{
    if (_disposed)
        return;
    // Only note the first attempt, because the server may answer a retry with the answer to that one.
    if (!_callTimes.isSent())
        noteSent();
    // Attempts count from 1, so the timeout of this one is at index attempt - 1. After a retry the
    // count starts again at 1.
    int attempt = ++_attemptIndex, attempts = _attemptTimeouts->size();
    // The form is kept for all attempts and retries, so they carry the same request id and the
    // server can tell that they are one call. Only the attempt count below changes.
    if (!_urlRequest)
        createUrlRequest();
    _urlRequest->data->set("OrvixRPC_attemptCount", Text::of(attempt));
    if (_logEnabled && attempt == 1)
        logger.info("{0}",
            JsonLogger::format("RPC Request",
                {"endpoint", fullEndpoint(), "attempt", attempt, "totalAttempts", attempts, "id", _requestId}));
    if (_logEnabled && logger.isDebugEnabled())
        logger.debug("@@-> JSON Request ({0} chars): {1}", sizeOf(_requestAsJSONString),
            _isRequestJsonPrintedToLog ? _requestAsJSONString : "...");

    auto connection = make<OrvixRpcConnection>(
        _logEnabled, fullEndpoint() + " (Attempt #" + attempt + "/" + attempts + ") Id=" + _requestId);
    connection->setAttemptIndex(attempt);
    connection->onResponseArrived()->addOnce(this, &OrvixRPC::onResponse);
    connection->onRequestNetworkError()->addOnce(this, &OrvixRPC::onNetworkError);
    if (_onProgress)
        connection->onProgress()->add(_onProgress, &Signal<Ref<ProgressEvent>>::dispatch);
    // Must be read before this connection is added. Connections from before a retry count too.
    bool isRepeated = !_connections->isEmpty();
    _connections->push(connection);

    // The connection is already listed and has its listeners, so a handler that sends the request
    // itself can use it. In this case, no timers are started.
    if (notifyAspect<"OrvixRPC.sendRequestToServer">(this))
        return;
    // The last attempt may have used a dead connection.
    if (isRepeated)
        Http::the().renewConnections();
    connection->load(_urlRequest);
    // Without a network, the request has already failed, and that may have ended the call.
    if (_disposed)
        return;
    // An attempt with -1 gets no timer. Then only its answer, its failure or the end of the call
    // brings the next step.
    if (int timeout = _attemptTimeouts[attempt - 1]; timeout != -1)
        _lastTimeoutSchedulerId = TimeoutHelper::invokeLater({this, &OrvixRPC::onAttemptTimeout}, timeout, {attempt});
    // Only the first attempt starts this timer, so the message depends on the whole waiting time
    // and not on that of the latest attempt.
    if (attempt == 1 && _reconnectingMessageTimeoutMs > 0)
        _reconnectingTimeoutId =
            TimeoutHelper::invokeLater({this, &OrvixRPC::onReconnectingTimeout}, _reconnectingMessageTimeoutMs);
}

void OrvixRPC::clearTimers()
{
    TimeoutHelper::clearTimeoutById(_lastTimeoutSchedulerId);
    TimeoutHelper::clearTimeoutById(_reconnectingTimeoutId);
}

void OrvixRPC::onAttemptTimeout(int originalAttemptIndex)
{
    // This comes before the check below only for the log. Once an answer was accepted, the timeout
    // has no effect.
    if (_responseConnection && _logEnabled)
        logger.debug("RPC response arrived earlier, timeout handling canceled, requestId {0}", _requestId);
    if (_responseConnection || _disposed)
        return;
    if (notifyAspect<"OrvixRPC.onAttemptTimeout">(
            named("orvixrpc", this, "originalAttemptIndex", originalAttemptIndex)))
        return;
    // With timeouts of 5000 and 10000, the second attempt follows after 5 seconds, and the final
    // branch is reached 10 seconds later. The first connection stays open all that time, so a slow
    // answer still counts.
    if (_attemptIndex < _attemptTimeouts->size()) {
        logger.error("{0}",
            JsonLogger::format(
                "RPC TIMEOUT", {"endpoint", fullEndpoint(), "attempt", originalAttemptIndex, "id", _requestId}));
        sendRequestToServer();
    } else if (_retryId != 0) {
        // After the last attempt, the retry session decides whether another round begins.
        retryOnNetworkError();
    } else {
        Text entry = JsonLogger::format(
            "RPC TIMEOUT FINAL", {"endpoint", fullEndpoint(), "totalTime", duration(), "id", _requestId});
        logger.error("{0}", entry);
        fail(make<OrvixRPCError>(OrvixRPCErrorType::IO, nullptr, entry, _requestObject, this));
    }
}

void OrvixRPC::onReconnectingTimeout()
{
    if (!_responseConnection && !_disposed && _reconnectingMessage)
        _reconnectingMessage->dispatch();
}

// Returns true if one of the attempts can still be answered.
static bool isAnyOpen(const Ref<List<Ref<OrvixRpcConnection>>>& connections)
{
    return std::ranges::any_of(connections->items(), [](auto& connection) { return connection->isOpen(); });
}

void OrvixRPC::onNetworkError(Ref<OrvixRpcConnection> connection)
{
    if (_responseConnection && _logEnabled)
        logger.debug("RPC response arrived earlier, error handling canceled, requestId {0}", _requestId);
    if (_responseConnection || _disposed)
        return;
    logger.error("{0}", connection->errorMessage());
    logger.info("{0}",
        JsonLogger::format("RPC NETWORK ERROR",
            {"endpoint", fullEndpoint(), "message", connection->errorMessage(), "attempt", _attemptIndex,
                "totalAttempts", _attemptTimeouts->size(), "id", _requestId}));
    // Destroy the failed connection first, so that the search for open ones below is about the
    // other attempts.
    connection->destroy();
    // Without a retry session, the running timer usually leads to the next attempt, which
    // endIfNothingIsLeft() checks. With a session, it is only told when no attempt can be answered
    // any more.
    if (_retryId == 0 || !isAnyOpen(_connections)) {
        retryOnNetworkError();
    } else if (connection == _connections->last()) {
        // The failed attempt doesn't need its full time limit, but an earlier one may still
        // succeed. If attempt 2 fails while attempt 1 is open, attempt 1 gets 2 more seconds
        // before onAttemptTimeout() goes on. If an older attempt fails instead, the timer of the
        // latest one simply continues.
        TimeoutHelper::clearTimeoutById(_lastTimeoutSchedulerId);
        _lastTimeoutSchedulerId =
            TimeoutHelper::invokeLater({this, &OrvixRPC::onAttemptTimeout}, kForEarlierAttemptsMs, {_attemptIndex});
    }
}

void OrvixRPC::retryOnNetworkError()
{
    if (notifyAspect<"OrvixRPC.retryOnNetworkError">(this))
        return;
    if (_retryId == 0) {
        endIfNothingIsLeft();
        return;
    }
    // From here the retry session decides, so a running timer must not send another attempt
    // meanwhile.
    TimeoutHelper::clearTimeoutById(_lastTimeoutSchedulerId);
    RetryManager::onNetworkError(_retryId, retryName());
}

// Ends the call if the attempt has no timer and no other attempt can still be answered. Otherwise, the timer decides
// what comes next.
void OrvixRPC::endIfNothingIsLeft()
{
    // This also follows an unusable answer, when a parallel attempt may still bring a good one.
    // Ending the call here would lose it.
    if (_attemptTimeouts[_attemptIndex - 1] != -1 || isAnyOpen(_connections))
        return;
    if (_retryId != 0)
        RetryManager::onNetworkError(_retryId, retryName());
    else
        fail(make<OrvixRPCError>(
            OrvixRPCErrorType::IO, nullptr, "No usable answer from " + fullEndpoint(), _requestObject, this));
}

void OrvixRPC::stopRetrying()
{
    // With no open connection, nothing could ever finish the call, so it ends at once.
    if (!isAnyOpen(_connections))
        return dispose();
    // Leave the session before the id is cleared, because the id is needed for that. From then on,
    // a network error can no longer start a retry.
    if (_retryId != 0)
        RetryManager::unregisterFromSession(_retryId, {this, &OrvixRPC::onRetryResponse});
    setRetryId(0);
    // The new list is as long as the current attempt number: in attempt 2 it is {-1, -1}. Thus no
    // further attempt is due, and endIfNothingIsLeft() doesn't wait for a timer that was cleared
    // here.
    clearTimers();
    // No other attempt follows one without a time limit.
    _attemptTimeouts = make<List<int>>(std::vector<int>(size_t(_attemptIndex), -1));
}

void OrvixRPC::onRetryResponse(Ref<RetryResponse> retryResponse)
{
    if (notifyAspect<"OrvixRPC.onRetryResponse">(this, retryResponse))
        return;
    if (retryResponse->retry) {
        // A retry begins a new round with the full list of timeouts. The old connections are kept,
        // so an answer to the previous round is still accepted.
        clearTimers();
        _attemptIndex = 0;
        sendRequestToServer();
        return;
    }
    // Another call of the same retry session may have ended this one meanwhile.
    if (_cancelCallbacks)
        for (auto callback : _cancelCallbacks)
            if (!hasEnded(callback))
                callback();
    // A cancelled call ends without an OrvixRPCError: neither the error callbacks nor the host's
    // callFailed() run.
    dispose();
}

// ---- The answer ----

void OrvixRPC::onResponse(Ref<OrvixRpcConnection> connection)
{
    if (_responseConnection && _logEnabled)
        logger.debug("RPC response arrived earlier, response handling canceled, requestId {0}", _requestId);
    // The first accepted answer wins. One that was rejected as unusable doesn't set
    // `_responseConnection`, so a later one gets its chance.
    if (_responseConnection || _disposed)
        return;
    if (_logEnabled)
        logger.info("{0}",
            JsonLogger::format("RPC Response",
                {"endpoint", fullEndpoint(), "attempt", connection->attemptIndex(), "responseLength",
                    connection->data().length(), "totalTime", duration(), "id", _requestId}));
    processResponse(connection);
}

void OrvixRPC::processResponse(Ref<OrvixRpcConnection> connection)
{
    if (notifyAspect<"OrvixRPC.processResponse.start">(named("orvixRPC", this, "connection", connection)))
        return;
    if (_logEnabled)
        logger.debug("Parsing Response from {0}", fullEndpoint());
    // Kept apart from `_callTimes` until the answer is accepted. Otherwise a rejected answer would
    // mark the call as ended while it goes on.
    CallTimes times{_callTimes.sent, CallTimes::next()};
    // Covers the parsing and the callbacks, so that objects made in either carry the times of this
    // call. It must therefore exist before parseResponseJSON() runs.
    AnswerInProgress inProgress(times);
    auto response = parseResponseJSON(this, connection->data(), _logEnabled);
    if (notifyAspect<"OrvixRPC.processResponse.responseObject">(named("orvixRPC", this, "responseObject", response)))
        return;

    bool unreadable = response->errorCode == INTERNAL_JSON_PARSE_ERROR;
    // Both kinds of answer say nothing about the result of the call, so they are logged and
    // dropped instead of reported as its error.
    if (unreadable || response->isCanceled()) {
        Text attempt = Text("rpc attempt #") + connection->attemptIndex();
        logger.error("{0}",
            unreadable ? "JSON Parse Error (probably invalid response from server), ignoring this response, " + attempt
                    + ", requestId " + _requestId
                       : "Server says original response yet completed, from " + attempt + ", requestId " + _requestId);
        endIfNothingIsLeft();
        return;
    }

    // These fields must be set before the handlers run: they read the response, and a timeout or a
    // second answer is ignored from now on.
    _callTimes = times;
    _responseConnection = connection;
    _orvixRPCResponse = response;
    if (notifyAspect<"OrvixRPC.processResponse.before">(this))
        return;
    if (response->success)
        handleSuccessfulServerResponse();
    else
        handleServerFailureResponse();
    notifyAspect<"OrvixRPC.processResponse.after">(this);
}

static Ref<OrvixRPCResponse> readEnvelope(const Ref<OrvixRPC>& orvixRPC, const Text& text)
{
    auto shared = JSONDecoderObjectPool::sharedInstance();
    // The reset at the end is skipped if the reading throws, so the pool is also emptied before it
    // is used.
    shared->reset();
    // JSON that the host keeps needs a pool of its own, because the next reset of the shared pool
    // would take its objects back.
    bool isKept = HostGame::the().keepsJson(orvixRPC);
    auto json = JSONObject::fromString(text, isKept ? make<JSONDecoderObjectPool>(100) : shared);
    auto response = make<OrvixRPCResponse>()->parseJSON(orvixRPC, json);
    shared->reset();
    if (!response)
        throw Error("A script has replaced the reading of the answer, but has not provided any data");
    if (isKept)
        HostGame::the().keepJson(json->getObject("data"), response->data);
    return response;
}

Ref<OrvixRPCResponse> OrvixRPC::parseResponseJSON(Ref<OrvixRPC> orvixRPC, Text responseJSONString, bool logEnabled)
{
    bool logs = logEnabled && logger.isDebugEnabled();
    try {
        if (logs)
            logger.debug("JSON Response ({0} chars): {1}", sizeOf(responseJSONString), responseJSONString);
        auto response = readEnvelope(orvixRPC, responseJSONString);
        if (logs)
            logger.debug("<-@@ JSON Response: {0}", response->data);
        return response;
    } catch (const std::exception& exception) {
        // Errors while reading don't leave this function as exceptions. They become a response
        // with INTERNAL_JSON_PARSE_ERROR, which processResponse() drops so that another attempt
        // can answer.
        Error error = Error::from(exception);
        Text trace = error.message() + "\n" + error.stackText();
        Text line = std::string(58, '=');
        // At most 200 characters go into the error log, however long the answer is.
        Text start = responseJSONString.isNull() ? "" : responseJSONString.substring(0, 200);
        logger.error("Error parsing JSON String\n {0}\n.\n{1}\nResponse first {2} chars:\n{3}\n{1}", trace, line,
            start.length(), start);
        auto response = make<OrvixRPCResponse>();
        response->errorCode = INTERNAL_JSON_PARSE_ERROR;
        response->errorMessage = "JSON Parse error " + trace;
        auto replaced = notifyAspect<"OrvixRPC.parseResponseJSON.error", Ref<OrvixRPCResponse>>(
            named("rpc", orvixRPC, "responseJSONString", responseJSONString, "error", error));
        // A handler can supply another response. If there is no handler, or it gives null, the
        // error response is used.
        return replaced && *replaced ? *replaced : response;
    }
}

// Calls the callback. Returns the error if it can't use the data.
static std::optional<Error> handOver(
    const OrvixRPC::Callback& callback, const Value& data, const Ref<OrvixRPCObject>& request)
{
    try {
        callback(data, request);
        return std::nullopt;
    } catch (const std::exception& exception) {
        // If the callback takes no data, the data isn't the reason for its failure.
        if (callback.parameterCount() == 0)
            throw;
        return Error::from(exception);
    }
}

void OrvixRPC::handleSuccessfulServerResponse()
{
    if (_logEnabled)
        logger.debug("Publishing response from {0}, duration: {1}", fullEndpoint(), duration());
    if (notifyAspect<"OrvixRPC.handleSuccessfulServerResponse">(
            named("orvixRPC", this, "orvixRPCResponse", _orvixRPCResponse)))
        return;
    Value data = ValueHolderUtils::getValue(_orvixRPCResponse->data);
    // A callback may end the call, so the loop works with its own reference to the request.
    auto request = _requestObject;
    // Set this before the callbacks, because one of them may end the call.
    _isAnswered = true;
    // The callbacks run in the order in which they were added. The first one that can't use the
    // data stops the rest and turns the success into a failure, so onSuccess() isn't dispatched.
    for (auto callback : _callbacks) {
        // A callback that has ended is skipped, which doesn't count as a fault.
        auto fault = hasEnded(callback) ? std::nullopt : handOver(callback, data, request);
        if (!fault)
            continue;
        _isAnswered = false;
        Text message = "The answer of " + fullEndpoint() + " can't be used: " + fault->message();
        logger.error("{0}\n{1}", message, fault->stackText());
        // The callback may have ended the call.
        if (_errorCallbacks)
            fail(make<OrvixRPCError>(OrvixRPCErrorType::APPLICATION, nullptr, message, request, this));
        return;
    }
    // Dispatch before dispose(), while listeners can still read the answer from this call.
    if (_onSuccess)
        _onSuccess->dispatch(this);
    dispose();
}

void OrvixRPC::handleServerFailureResponse()
{
    auto response = _orvixRPCResponse;
    Text bar = std::string(57, '#');
    logger.error("\n{0}\n#   RPC APPLICATIVE ERROR!                              #\n{0}\nError (code={1}): {2}\n", bar,
        response->errorCode, response->errorMessage);
    if (_logEnabled)
        logger.debug("RPC call & Parsing at: {0} duration:: {1}", fullEndpoint(), duration());
    // A handler that returns true replaces fail(), and with it the error callbacks and the
    // dispose() at its end.
    if (!notifyAspect<"OrvixRPC.handleServerFailureResponse">(named("orvixRPC", this, "orvixRPCResponse", response)))
        fail(make<OrvixRPCError>(
            OrvixRPCErrorType::APPLICATION, response->errorCode, response->errorMessage, _requestObject, this));
}

void OrvixRPC::fail(Ref<OrvixRPCError> error)
{
    bool handled = false;
    // Each callback gets the error, even if an earlier one has handled it, because |= doesn't skip
    // its right side. One that has ended counts as having handled it, so no error is shown for
    // something that is gone.
    for (auto callback : _errorCallbacks)
        handled |= hasEnded(callback) || callback(error);
    if (!handled)
        HostGame::the().callFailed(error);
    dispose();
}

// Can only be used after processResponse() has accepted an answer, because the response is null
// before.
Ref<OrvixRPCObject> OrvixRPC::orvixRPCResponse_data() const { return _orvixRPCResponse->data; }

// ---- Ending the call ----

void OrvixRPC::destroy()
{
    // Set first, so that whatever reacts to the end of the call already finds it disposed.
    _disposed = true;
    tellEnd();
}

void OrvixRPC::tellEnd()
{
    // A call that was never sent isn't reported. The exchange makes sure that the host hears of
    // the end once, although both dispose() and destroy() come here.
    if (!_callTimes.isSent() || std::exchange(_isEndTold, true))
        return;
    // An accepted answer has already set its own end. A call that fails or is cancelled without
    // one ends now.
    if (!_callTimes.isEnded())
        _callTimes.ended = CallTimes::next();
    // The request got its times when it was sent, with 0 as the end, so it needs the complete ones
    // now.
    if (auto* request = dynamic_cast<BaseOrvixRPCObject*>(_requestObject.get()))
        request->setCallTimes(_callTimes);
    HostGame::the().callEnded(this);
}

void OrvixRPC::dispose()
{
    // Destroying the connections or telling the host may lead back into this object. The handlers
    // then return early because of this flag.
    _disposed = true;
    tellEnd();
    if (_connections)
        for (auto connection : _connections)
            connection->destroy();
    // A timer that is left running would call a member function of an object that is already
    // retired.
    clearTimers();
    if (_retryId != 0)
        RetryManager::unregisterFromSession(_retryId, {this, &OrvixRPC::onRetryResponse});
    // Comes last, because the steps above still need the members of this object.
    retire(this);
}
