#pragma once

#include "runtime/Runtime.h"

// Runs the entry of the modules whenever start-up has chosen how: as it is built in, or as the script class
// "modules.ModuleMain" of the module packages.
class ModuleMainBoot : public Object {
    CLASS()
public:
    // Once in a process.
    static void init();

private:
    static void onModuleNativeMode();
    static void onModuleScriptMode();
};

class ModulesKeepMeLinked : public Object {
    CLASS()
public:
    // Nothing is left to do here: the build lists every class, also those that are only made by name.
    static void keepMeLinked() {}
};
