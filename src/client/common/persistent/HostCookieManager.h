#pragma once

#include "common/persistent/HostCookie.h"

class HostCookieManager : public Object {
    CLASS()
public:
    // The one store of the whole application.
    static Ref<HostCookie> getAppCookie();

private:
    static inline Ref<HostCookie> _appCookie;
};
