#pragma once

#include "rpc/CallTimes.h"
#include "rpc/OrvixRPCError.h"
#include "rpc/OrvixRpcConnection.h"
#include "rpc/serialization/OrvixRPCObject.h"

class HashSet;
class OrvixRPCResponse;
class RetryResponse;
class RetryType;

// One call to the game server. It lives by itself until it has ended, and serves one request:
//
//     make<OrvixRPC>("roomFacade", "loginToRoom", request, {this, &Lobby::onRoomLogin})
//         ->withRetries(RetryType::PromptWithCancel, {this, &Lobby::onRoomLoginCanceled})
//         ->onError({this, &Lobby::onRoomLoginError})
//         ->call();
//
// The same request is sent again when an attempt's time is over; the first usable answer counts, whichever attempt it
// belongs to. After a network failure the retry session decides, if there is one.
class OrvixRPC : public Object, public virtual Destroyable {
    CLASS()
public:
    // Is given the answer's data, a plain value in place of one that only holds it, and the request. Data of
    // another type than it declares, and none where it needs some, make the call fail as an error answer does.
    using Callback = Function<void(Value, Ref<OrvixRPCObject>)>;
    // Answers whether it has handled the error. One that nobody handles is shown to the player.
    using ErrorCallback = Function<bool(Ref<OrvixRPCError>)>;

    static constexpr const char* INTERNAL_JSON_PARSE_ERROR = "###INTERNAL_JSON_PARSE_ERROR###";

    explicit OrvixRPC(Text facade, Text method, Ref<OrvixRPCObject> request = nullptr, Callback callback = nullptr);

    // ---- Before the call ----
    Ref<OrvixRPC> addCallback(Callback callback);
    Ref<OrvixRPC> onError(ErrorCallback errorCallback);
    // When the retry session gives up.
    Ref<OrvixRPC> onCancel(Function<void()> cancelCallback);
    // For both: whenever it ends without an answer. The error counts as handled.
    Ref<OrvixRPC> onFailure(Function<void()> callback);
    Ref<OrvixRPC> ignoreErrors();
    Ref<OrvixRPC> withRetries(Ref<RetryType> retryType, Function<void()> retryResponseCallback = nullptr);
    // Milliseconds for each attempt, one by one or as one list; -1 for an attempt without a limit.
    Ref<OrvixRPC> setAttemptTimeouts(Rest timeouts);
    Ref<OrvixRPC> setReconnectingMessageTimeout(int milliseconds);
    // Joins a session that the caller made.
    PROPERTY int retryId() const { return _retryId; }
    PROPERTY void setRetryId(int id)
    {
        _isInSession = _isInSession && id == _retryId;
        _retryId = id;
    }
    // Free for the caller.
    PROPERTY const Value& extraData() const { return _extraData; }
    PROPERTY void setExtraData(Value data) { _extraData = std::move(data); }
    PROPERTY bool logEnabled() const { return _logEnabled; }
    PROPERTY void setLogEnabled(bool enabled) { _logEnabled = enabled; }
    PROPERTY bool isRequestJsonPrintedToLog() const { return _isRequestJsonPrintedToLog; }
    PROPERTY void setIsRequestJsonPrintedToLog(bool printed) { _isRequestJsonPrintedToLog = printed; }

    PROPERTY Ref<Signal<Ref<OrvixRPC>>> onSuccess();
    // Of the attempts that start after it was first asked for.
    PROPERTY Ref<Signal<Ref<ProgressEvent>>> onProgress();
    // The first attempt takes so long that the player should be told.
    PROPERTY Ref<Signal<>> reconnectingMessage();

    // ---- The call ----
    void call();
    void onRetryResponse(Ref<RetryResponse> retryResponse);
    // Ends it and lets go of everything; no callback runs.
    void dispose();
    // Only marks it as ended: what is under way runs out unheard.
    void destroy() override;
    bool isDisposed() const { return _disposed; }

    // The envelope in an answer's text. One that can't be read gives an envelope with INTERNAL_JSON_PARSE_ERROR.
    static Ref<OrvixRPCResponse> parseResponseJSON(Ref<OrvixRPC> orvixRPC, Text responseJSONString, bool logEnabled);

    // ---- What it knows; null after the end ----
    PROPERTY bool disposed() const { return _disposed; }
    PROPERTY const Text& facade() const { return _facade; }
    PROPERTY const Text& method() const { return _method; }
    PROPERTY Text fullEndpoint() const { return _facade + "." + _method; }
    PROPERTY Ref<OrvixRPCObject> requestObject() const { return _requestObject; }
    PROPERTY Ref<OrvixRPCResponse> orvixRPCResponse() const { return _orvixRPCResponse; }
    PROPERTY Ref<OrvixRPCObject> orvixRPCResponse_data() const;
    PROPERTY const Text& requestId() const { return _requestId; }
    PROPERTY const Text& requestAsJSONString() const { return _requestAsJSONString; }
    PROPERTY Ref<FormRequest> urlRequest() const { return _urlRequest; }
    PROPERTY Ref<List<Ref<OrvixRpcConnection>>> connections() const { return _connections; }
    // The one whose answer counts.
    PROPERTY Ref<OrvixRpcConnection> responseConnection() const { return _responseConnection; }
    PROPERTY int callStartTime() const { return _callStartTime; }
    // The records of its answer and its request know them too.
    UNLISTED CallTimes callTimes() const { return _callTimes; }
    // Whether the server has carried it out and all callbacks could use the answer.
    PROPERTY bool isAnswered() const { return _isAnswered; }
    PROPERTY Ref<List<Callback>> callbacks() const { return _callbacks; }
    PROPERTY Ref<List<ErrorCallback>> errorCallbacks() const { return _errorCallbacks; }
    PROPERTY int attemptIndex() const { return _attemptIndex; }
    PROPERTY Ref<List<int>> attemptTimeouts() const { return _attemptTimeouts; }
    PROPERTY int reconnectingMessageTimeout() const { return _reconnectingMessageTimeoutMs; }
    PROPERTY unsigned lastTimeoutSchedulerId() const { return _lastTimeoutSchedulerId; }

    // Calls of the process that sent a request; each request is numbered by it.
    PROPERTY static int requestId_RunningNumber() { return _requestId_RunningNumber; }
    // The endpoints, such as "cashRaceFacade.pollData", whose calls would fill the log.
    PROPERTY static Ref<HashSet> disabledOrvixRPCs();

private:
    Text retryName() const { return "OrvixRPC-" + fullEndpoint(); }
    int duration() const;
    bool hasEnded(const FunctionBase& callback) const { return _made.hasEndedSince(callback.callbackOwner()); }

    void initRetries();
    void makeCall();
    void createRequestJSON();
    void createUrlRequest();

    void noteSent();
    void sendRequestToServer();
    void clearTimers();
    void onAttemptTimeout(int originalAttemptIndex);
    void onReconnectingTimeout();
    void onNetworkError(Ref<OrvixRpcConnection> connection);
    void retryOnNetworkError();
    void endIfNothingIsLeft();

    void onResponse(Ref<OrvixRpcConnection> connection);

    void processResponse(Ref<OrvixRpcConnection> connection);
    void handleSuccessfulServerResponse();
    void handleServerFailureResponse();
    void fail(Ref<OrvixRPCError> error);
    void tellEnd();

    static inline Text _sessionId;
    static inline int _requestId_RunningNumber = 0;

    Ref<List<Ref<OrvixRpcConnection>>> _connections = make<List<Ref<OrvixRpcConnection>>>();
    Text _facade;
    Ref<OrvixRPCObject> _requestObject;
    Text _method;
    int _callStartTime = -1;
    CallTimes _callTimes;
    bool _isAnswered = false, _isEndTold = false;
    CallbackMoment _made;
    Ref<List<Callback>> _callbacks = make<List<Callback>>();
    Ref<List<ErrorCallback>> _errorCallbacks = make<List<ErrorCallback>>();
    Ref<List<Function<void()>>> _cancelCallbacks = make<List<Function<void()>>>();
    Ref<Signal<Ref<ProgressEvent>>> _onProgress;
    // From 1 in each series; a retry begins a new one.
    int _attemptIndex = 0;
    bool _disposed = false;
    Ref<OrvixRPCResponse> _orvixRPCResponse;
    Text _requestAsJSONString, _requestId;
    Ref<FormRequest> _urlRequest;
    Ref<OrvixRpcConnection> _responseConnection;
    Ref<List<int>> _attemptTimeouts;
    int _reconnectingMessageTimeoutMs;
    Ref<Signal<>> _reconnectingMessage;
    unsigned _lastTimeoutSchedulerId = 0;
    unsigned _reconnectingTimeoutId = 0;
    Ref<Signal<Ref<OrvixRPC>>> _onSuccess;
    Value _extraData = nullptr;
    bool _isRequestJsonPrintedToLog = true;
    bool _logEnabled;
    int _retryId = 0;
    // Whether the session knows the call already.
    bool _isInSession = false;
    bool _ignoreErrors = false;
};
