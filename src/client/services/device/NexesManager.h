#pragma once

#include "runtime/Runtime.h"

// The native extensions by name.
class NexName : public Enum {
    CLASS()
public:
    static Constant<NexName> Adverts, AppleSignIn, Application, AppRater, Core, Facebook, IDFA, InAppBilling, Message,
        NetworkInfo, PushNotification, Share, Vibration, ZipUtils;
};

// Which of them the program goes without, as on a device that has none. Only scripts switch one off, and that holds
// for the process. Each question is logged.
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
