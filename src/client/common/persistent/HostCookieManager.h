#pragma once

#include "common/persistent/HostCookie.h"

// Gives access to the values that are stored on the device.
class HostCookieManager : public Object {
    CLASS()
public:
    // Returns the store that the whole application uses.
    static Ref<HostCookie> getAppCookie();

    // Registers a store that a script has created. destroyCookie() closes it and removes it from the list.
    static void addCookie(Ref<HostCookie> cookie);
    static void destroyCookie(Ref<HostCookie> cookie);

private:
    static inline Ref<HostCookie> _appCookie;
    static inline Ref<Record> _cookies;
};

// The keys of values that the application stores on the device.
class CookieId : public Object {
    CLASS()
public:
    static constexpr const char* Volume = "Volume";
    static constexpr const char* IgnoreLobbyTutorial = "IgnoreLobbyTutorial";
    static constexpr const char* LastTotalBet = "LastTotalBet";
};
