#pragma once

#include "platform/http/Http.h"

// Over the network, on a thread of its own. Certificates are checked. Redirects are followed as browsers do,
// but never from https to http.
class CurlHttp final : public Http {
    CLASS()
public:
    // A file with the certificates of those to trust, where the system has no list of its own.
    explicit CurlHttp(Text authorities = nullptr) : _authorities(std::move(authorities)) {}

    Ref<HttpLoad> get(Text url) override;
    Ref<HttpLoad> post(Text url, Ref<Map<Text, Text>> fields) override;

private:
    Text _authorities;
};
