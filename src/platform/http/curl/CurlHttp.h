#pragma once

#include "platform/http/Http.h"

// Sends requests over the network, on a thread of its own. Certificates are checked. Redirects are followed as in a
// browser, but never from https to http.
class CurlHttp final : public Http {
    CLASS()
public:
    // `authorities` is a file with the certificates to trust, for systems that have no list of their own.
    explicit CurlHttp(Text authorities = nullptr) : _authorities(std::move(authorities)) {}

    Ref<HttpLoad> get(Text url) override;
    Ref<HttpLoad> post(Text url, Ref<Map<Text, Text>> fields) override;

private:
    Text _authorities;
};
