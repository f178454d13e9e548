#pragma once

#include "common/persistent/HostCookie.h"

class HostCookieManager : public Object {
    CLASS()
public:
    // The one store of the whole application.
    static Ref<HostCookie> getAppCookie();

    // Further ones, of scripts.
    static void addCookie(Ref<HostCookie> cookie);
    static void destroyCookie(Ref<HostCookie> cookie);

private:
    static inline Ref<HostCookie> _appCookie;
    static inline Ref<Record> _cookies;
};

// Keys of the application's store.
class CookieId : public Object {
    CLASS()
public:
    static constexpr const char* Volume = "Volume";
    static constexpr const char* IgnoreLobbyTutorial = "IgnoreLobbyTutorial";
    static constexpr const char* LastTotalBet = "LastTotalBet";
};
