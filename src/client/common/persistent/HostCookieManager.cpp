/*
 * Creates the application's store at first use, and lists further stores by their cookie id. A
 * later store with the same id takes the earlier one's place.
 */
#include "common/persistent/HostCookieManager.h"

Ref<HostCookie> HostCookieManager::getAppCookie()
{
    if (!_appCookie)
        _appCookie = make<HostCookie>("Orvanta");
    return _appCookie;
}

void HostCookieManager::addCookie(Ref<HostCookie> cookie)
{
    if (!_cookies)
        _cookies = make<Record>();
    _cookies->set(cookie->cookieId(), cookie);
}

void HostCookieManager::destroyCookie(Ref<HostCookie> cookie)
{
    cookie->close();
    if (_cookies)
        _cookies->set(cookie->cookieId(), nullptr);
}
