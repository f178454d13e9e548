#pragma once

#include "platform/Service.h"
#include "runtime/Bytes.h"

// One exchange with a server. Nothing is told inside the call that starts it, nor after close().
class HttpLoad : public Object {
    CLASS()
public:
    // Bytes loaded, and in all: 0 when that is not known.
    Ref<Signal<double, double>> progressed = make<Signal<double, double>>();
    Ref<Signal<int>> statusReceived = make<Signal<int>>();
    Ref<Signal<>> completed = make<Signal<>>();
    // Also for a status of 400 and above.
    Ref<Signal<Text>> failed = make<Signal<Text>>();

    // The answer, once completed.
    Ref<Bytes> answer;

    virtual void close() = 0;
};

class Http : public Service<Http> {
    CLASS()
public:
    virtual Ref<HttpLoad> get(Text url) = 0;
    // Sends the fields as a URL-encoded form.
    virtual Ref<HttpLoad> post(Text url, Ref<Map<Text, Text>> fields) = 0;
};
