#pragma once

#include "platform/http/Http.h"

// Sends requests over the network, on a thread of its own. Certificates are checked. Redirects are followed as in a
// browser, but never from https to http. After a request that wasn't answered, later ones use new connections.
class CurlHttp final : public Http {
    CLASS()
public:
    // `authorities` is a file with the certificates to trust, for systems that have no list of their own.
    // `connectTimeoutMs` is the time for finding and reaching a server. If it has several addresses, the first one gets
    // half of it.
    explicit CurlHttp(Text authorities = nullptr, int connectTimeoutMs = 8000)
        : _authorities(std::move(authorities)), _connectTimeoutMs(connectTimeoutMs)
    {
    }

    Ref<HttpLoad> get(Text url) override;
    Ref<HttpLoad> post(Text url, Ref<Map<Text, Text>> fields) override;
    void renewConnections() override;

private:
    Text _authorities;
    int _connectTimeoutMs;
};
