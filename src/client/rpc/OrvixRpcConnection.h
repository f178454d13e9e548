#pragma once

#include "common/gui/Destroyable.h"

class HttpLoad;
class ProgressEvent;

// A form that is posted to the server.
class FormRequest : public Object {
    CLASS()
public:
    explicit FormRequest(Text url = nullptr) : url(std::move(url)) {}

    Text url;
    Ref<Map<Text, Text>> data = make<Map<Text, Text>>();
};

// One attempt of a server call. Posts the request once, and notifies of the response or the failure. If the application
// restarts, it ends without notifying anybody.
class OrvixRpcConnection : public Object, public virtual Destroyable {
    CLASS()
public:
    OrvixRpcConnection(bool logEnabled, Text rpcCallName);

    void load(Ref<FormRequest> urlRequest);
    void destroy() override;

    PROPERTY Ref<Signal<Ref<OrvixRpcConnection>>> onResponseArrived() const { return _onResponseArrived; }
    PROPERTY Ref<Signal<Ref<OrvixRpcConnection>>> onRequestNetworkError() const { return _onRequestNetworkError; }
    PROPERTY Ref<Signal<Ref<ProgressEvent>>> onProgress();

    // The text of the response.
    PROPERTY const Text& data() const { return _data; }
    PROPERTY void setData(Text data) { _data = std::move(data); }
    PROPERTY const Text& errorMessage() const { return _errorMessage; }
    PROPERTY int attemptIndex() const { return _attemptIndex; }
    PROPERTY void setAttemptIndex(int index) { _attemptIndex = index; }
    PROPERTY const Text& rpcCallName() const { return _rpcCallName; }
    PROPERTY bool logEnabled() const { return _logEnabled; }
    PROPERTY Ref<HttpLoad> urlLoader() const { return _urlLoader; }

    // Milliseconds since the application started; -1 if the attempt hasn't begun, or hasn't ended yet.
    PROPERTY int callStartTime() const { return _callStartTime; }
    PROPERTY int callEndTime() const { return _callEndTime; }
    PROPERTY int callDuration() const { return std::max(_callEndTime - _callStartTime, -1); }
    // Returns true if a response can still arrive.
    bool isOpen() const { return _callStartTime != -1 && _callEndTime == -1 && _onResponseArrived; }

private:
    void onCompleted();
    void onFailed(Text reason);
    void onStatus(int status);
    void onLoadProgress(double bytesLoaded, double bytesTotal);

    Ref<HttpLoad> _urlLoader;
    int _callStartTime = -1;
    int _callEndTime = -1;
    Text _errorMessage, _data;
    Ref<Signal<Ref<OrvixRpcConnection>>> _onResponseArrived, _onRequestNetworkError;
    Ref<Signal<Ref<ProgressEvent>>> _onProgress;
    int _attemptIndex = 0;
    bool _logEnabled;
    Text _rpcCallName;
};
