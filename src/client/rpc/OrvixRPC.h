#pragma once

#include "rpc/CallTimes.h"
#include "rpc/OrvixRPCError.h"
#include "rpc/OrvixRpcConnection.h"
#include "rpc/serialization/OrvixRPCObject.h"

class HashSet;
class OrvixRPCResponse;
class RetryResponse;
class RetryType;

// A call to the game server. The object exists until the call has ended, even if nobody holds it, and can be used once:
//
//     make<OrvixRPC>("roomFacade", "loginToRoom", request, {this, &Lobby::onRoomLogin})
//         ->withRetries(RetryType::PromptWithCancel, {this, &Lobby::onRoomLoginCanceled})
//         ->onError({this, &Lobby::onRoomLoginError})
//         ->call();
//
// If an attempt takes too long, the same request is sent again. The first usable response counts, whichever attempt it
// belongs to. After a network failure, the call's retry session (see RetryManager.h), if there is one, decides whether
// the call is repeated.
class OrvixRPC : public Object, public virtual Destroyable {
    CLASS()
public:
    // Called with the data of the response and the request. If the data is only a wrapped plain value, the callback
    // gets the value. If the data is missing or has another type than the callback expects, the call fails.
    using Callback = Function<void(Value, Ref<OrvixRPCObject>)>;
    // Called if the call has failed. Returns true if it has handled the error. An error that no callback handles is
    // shown to the player.
    using ErrorCallback = Function<bool(Ref<OrvixRPCError>)>;

    static constexpr const char* INTERNAL_JSON_PARSE_ERROR = "###INTERNAL_JSON_PARSE_ERROR###";

    explicit OrvixRPC(Text facade, Text method, Ref<OrvixRPCObject> request = nullptr, Callback callback = nullptr);

    // ---- Before the call ----
    Ref<OrvixRPC> addCallback(Callback callback);
    Ref<OrvixRPC> onError(ErrorCallback errorCallback);
    // Adds a callback for the case that the call isn't repeated after a network failure, for example because the player
    // has cancelled.
    Ref<OrvixRPC> onCancel(Function<void()> cancelCallback);
    // Adds a callback for all cases in which the call fails, also if the player cancels it. The error then counts as
    // handled.
    Ref<OrvixRPC> onFailure(Function<void()> callback);
    Ref<OrvixRPC> ignoreErrors();
    Ref<OrvixRPC> withRetries(Ref<RetryType> retryType, Function<void()> retryResponseCallback = nullptr);
    // Sets the time that each attempt may take, in milliseconds. Can be given as several arguments or as one list. -1
    // means no limit.
    Ref<OrvixRPC> setAttemptTimeouts(Rest timeouts);
    Ref<OrvixRPC> setReconnectingMessageTimeout(int milliseconds);
    // The id of the call's retry session: a group of calls that are repeated or cancelled together after a network
    // failure. Set it to join a session that the caller has created.
    PROPERTY int retryId() const { return _retryId; }
    PROPERTY void setRetryId(int id)
    {
        _isInSession = _isInSession && id == _retryId;
        _retryId = id;
    }
    // Any data that the caller wants to keep with this call. The call itself doesn't use it.
    PROPERTY const Value& extraData() const { return _extraData; }
    PROPERTY void setExtraData(Value data) { _extraData = std::move(data); }
    PROPERTY bool logEnabled() const { return _logEnabled; }
    PROPERTY void setLogEnabled(bool enabled) { _logEnabled = enabled; }
    PROPERTY bool isRequestJsonPrintedToLog() const { return _isRequestJsonPrintedToLog; }
    PROPERTY void setIsRequestJsonPrintedToLog(bool printed) { _isRequestJsonPrintedToLog = printed; }

    PROPERTY Ref<Signal<Ref<OrvixRPC>>> onSuccess();
    // Dispatched while a response is being loaded. Carries how much of it has been loaded. Only reports attempts that
    // start after this function was first called.
    PROPERTY Ref<Signal<Ref<ProgressEvent>>> onProgress();
    // Dispatched if the first attempt takes so long that the player should be told.
    PROPERTY Ref<Signal<>> reconnectingMessage();

    // ---- The call ----
    void call();
    void onRetryResponse(Ref<RetryResponse> retryResponse);
    // Sends the request no more. The call goes on if the server may still answer one of the attempts, and otherwise
    // ends without calling any callback.
    void stopRetrying();
    // Ends the call and releases everything. No callback is called.
    void dispose();
    // Marks the call as ended. A request that was sent isn't aborted, but its response is ignored.
    void destroy() override;
    bool isDisposed() const { return _disposed; }

    // Reads a response from its JSON text. If that isn't possible, returns a response with the error code
    // INTERNAL_JSON_PARSE_ERROR.
    static Ref<OrvixRPCResponse> parseResponseJSON(Ref<OrvixRPC> orvixRPC, Text responseJSONString, bool logEnabled);

    // ---- The state of the call. Objects are null after the call has ended ----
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
    // The attempt whose response is used.
    PROPERTY Ref<OrvixRpcConnection> responseConnection() const { return _responseConnection; }
    PROPERTY int callStartTime() const { return _callStartTime; }
    // Returns when this call was sent and when it ended. Each object in its request or response returns the same.
    UNLISTED CallTimes callTimes() const { return _callTimes; }
    // True if the server has reported success and all callbacks could use the data.
    PROPERTY bool isAnswered() const { return _isAnswered; }
    PROPERTY Ref<List<Callback>> callbacks() const { return _callbacks; }
    PROPERTY Ref<List<ErrorCallback>> errorCallbacks() const { return _errorCallbacks; }
    PROPERTY int attemptIndex() const { return _attemptIndex; }
    PROPERTY Ref<List<int>> attemptTimeouts() const { return _attemptTimeouts; }
    PROPERTY int reconnectingMessageTimeout() const { return _reconnectingMessageTimeoutMs; }
    PROPERTY unsigned lastTimeoutSchedulerId() const { return _lastTimeoutSchedulerId; }

    // How many requests this process has sent. The number is a part of each request's id.
    PROPERTY static int requestId_RunningNumber() { return _requestId_RunningNumber; }
    // Calls to these endpoints, such as "cashRaceFacade.pollData", aren't logged, because there are too many of them.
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
    // The number of the current attempt, counted from 1. It starts again when the retry session repeats the call.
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
    // True if this call is already a member of its retry session.
    bool _isInSession = false;
    bool _ignoreErrors = false;
};
