#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// Feature code that comes as a package.
class ModuleData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text name;
    RECEIVED Text version;
    RECEIVED Text pakUrl;
};

// The modules that this run shall have.
class ModuleLibrary : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Text name;
    // One package with all of them.
    RECEIVED Text masterPakUrl;
    RECEIVED Ref<List<Ref<ModuleData>>> modules;
    RECEIVED bool publicRelease = false;
};
