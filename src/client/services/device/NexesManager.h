#pragma once

#include "platform/log/Log.h"

// The native extensions by name.
class NexName : public Enum {
    CLASS()
public:
    static Constant<NexName> Core, InAppBilling, ZipUtils;
};

// Which of them the program goes without: none.
class NexesManager : public Object {
    CLASS()
public:
    static bool isIgnoreNex(Ref<NexName> name)
    {
        Log(NexesManager::record).info("NOT Ignoring following NEX: " + name->name());
        return false;
    }
};
