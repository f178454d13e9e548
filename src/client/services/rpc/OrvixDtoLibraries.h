#pragma once

#include "runtime/Runtime.h"

// The ids under which the server knows the program's wire classes.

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

// Of the features that the module entry starts; registered at each of its starts.
class OrvixDtoLibrary_Module : public Object {
    CLASS()
public:
    static void init();
    static WireTypes types();
};

void registerWireTypes(WireTypes types);
