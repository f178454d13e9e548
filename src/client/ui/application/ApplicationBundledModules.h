#pragma once

#include "runtime/Runtime.h"

class File;
class ModuleData;

// The module packages that are installed with the application, as files "name_version.extension".
class ApplicationBundledModules : public Object {
    CLASS()
public:
    // Each with the path of its copy in the device's storage. One that can't be copied is left out.
    Ref<List<Ref<ModuleData>>> getBundledModules();

private:
    static Text copyToCacheIfNeeded(Ref<File> source);
};
