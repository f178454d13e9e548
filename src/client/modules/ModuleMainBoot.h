#pragma once

#include "runtime/Runtime.h"

class ModuleMainBoot : public Object {
    CLASS()
public:
    // Once in a process. From then on each start of the application starts the modules: those built in, as there are
    // no others yet.
    static void init();

private:
    static void onModuleNativeMode();
};
