#pragma once

#include "runtime/Runtime.h"

// Each class below registers a group of requests and responses with the type ids by which the server knows them.

struct WireType {
    const char* id;
    const char* className;
};
using WireTypes = std::span<const WireType>;

class IOrvixDtoLibrary : public Interface {
    INTERFACE()
};

class OrvixDtoLibrary_Shared : public Object, public virtual IOrvixDtoLibrary {
    CLASS()
public:
    static void init();
    static WireTypes types();
};

class OrvixDtoLibrary_Slots : public Object, public virtual IOrvixDtoLibrary {
    CLASS()
public:
    static void init();
    static WireTypes types();
};

class OrvixDtoLibrary_Base : public Object, public virtual IOrvixDtoLibrary {
    CLASS()
public:
    static void init() {}
};

class OrvixDtoLibrary_Mobile : public Object, public virtual IOrvixDtoLibrary {
    CLASS()
public:
    static void init();
    static WireTypes types();
};

// Registers the requests and responses of features that start with the modules. This happens each time the modules
// start.
class OrvixDtoLibrary_Module : public Object {
    CLASS()
public:
    static void init();
    static WireTypes types();
};

void registerWireTypes(WireTypes types);
