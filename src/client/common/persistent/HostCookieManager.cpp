#include "common/persistent/HostCookieManager.h"

Ref<HostCookie> HostCookieManager::getAppCookie()
{
    if (!_appCookie)
        _appCookie = make<HostCookie>("Orvanta");
    return _appCookie;
}
