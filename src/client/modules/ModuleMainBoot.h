#pragma once

#include "platform/log/Log.h"

// Starts the modules once it is known whether they run as scripts. There are none yet.
class ModuleMainBoot : public Object {
    CLASS()
public:
    static void init() { Log(ModuleMainBoot::record).info("Modules Boot Init Started"); }
};
