#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// A module: the code of some features, delivered as a package.
class ModuleData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text name;
    RECEIVED Text version;
    RECEIVED Text pakUrl;
};

// The modules that the server has chosen for this run.
class ModuleLibrary : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Text name;
    // A package that contains all of the modules.
    RECEIVED Text masterPakUrl;
    RECEIVED Ref<List<Ref<ModuleData>>> modules;
    RECEIVED bool publicRelease = false;
};
