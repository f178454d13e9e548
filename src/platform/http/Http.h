#pragma once

#include "platform/Service.h"
#include "runtime/Bytes.h"

// A request to a web server, and its response. No signal is dispatched inside the call that starts the request, or
// after close().
class HttpLoad : public Object {
    CLASS()
public:
    // Dispatched while the response is being loaded. Carries the number of bytes that were loaded, and the total
    // number, which is 0 if it is unknown.
    Ref<Signal<double, double>> progressed = make<Signal<double, double>>();
    Ref<Signal<int>> statusReceived = make<Signal<int>>();
    Ref<Signal<>> completed = make<Signal<>>();
    // Dispatched with an error message if the request fails, or if the status is 400 or higher.
    Ref<Signal<Text>> failed = make<Signal<Text>>();

    // The content of the response, once it is complete.
    Ref<Bytes> answer;

    virtual void close() = 0;
};

// Sends requests to web servers.
class Http : public Service<Http> {
    CLASS()
public:
    virtual Ref<HttpLoad> get(Text url) = 0;
    // Sends the fields as a URL-encoded form.
    virtual Ref<HttpLoad> post(Text url, Ref<Map<Text, Text>> fields) = 0;
    // Later requests use new connections. Call this when the present ones may be dead, which nobody notices if the
    // device has changed its network: for example when a response doesn't arrive in time.
    virtual void renewConnections() {}
};
