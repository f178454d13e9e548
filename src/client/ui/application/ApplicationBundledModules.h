#pragma once

#include "runtime/Runtime.h"

class File;
class ModuleData;

// The modules (packages with the code of some features) that are installed with the application, as files
// "name_version.extension".
class ApplicationBundledModules : public Object {
    CLASS()
public:
    // Copies the packages to the device's storage and returns them with the paths of the copies. Leaves out those that
    // can't be copied.
    Ref<List<Ref<ModuleData>>> getBundledModules();

private:
    static Text copyToCacheIfNeeded(Ref<File> source);
};
