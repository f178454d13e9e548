#pragma once

#include "runtime/Runtime.h"

// Starts the modules, which are the features that scripts can replace, when the start of the program has decided which
// version to use: the built-in one, or the script class "modules.ModuleMain" of a package.
class ModuleMainBoot : public Object {
    CLASS()
public:
    // Prepares the start of the modules. Must be called once per process.
    static void init();

private:
    static void onModuleNativeMode();
    static void onModuleScriptMode();
};

class ModulesKeepMeLinked : public Object {
    CLASS()
public:
    // Does nothing, because the build already lists every class, even those that are only created by name.
    static void keepMeLinked() {}
};
