#pragma once

#include "runtime/Runtime.h"

// The names of the native extensions, which are libraries for functions of the device.
class NexName : public Enum {
    CLASS()
public:
    static Constant<NexName> Adverts, AppleSignIn, Application, AppRater, Core, Facebook, IDFA, InAppBilling, Message,
        NetworkInfo, PushNotification, Share, Vibration, ZipUtils;
};

// The native extensions that the application must not use, as if the device didn't have them. Only scripts disable an
// extension, and it stays disabled as long as the process. Each query is logged.
class NexesManager : public Object {
    CLASS()
public:
    PROPERTY static Ref<NexesManager> instance();

    bool isIgnoreNex(Ref<NexName> nexName);
    void ignoreAllNexes();
    const Ref<List<Ref<NexName>>> ignoreList = make<List<Ref<NexName>>>();

private:
    static inline Ref<NexesManager> _instance;
    bool _ignoreAll = false;
};
