#pragma once

#include "services/rpc/OrvixDtoLibraries.h"

// Registers the requests and responses that only the older slot machines use.
class OrvixDtoLibrary_SlotsLegacy : public Object, public virtual IOrvixDtoLibrary {
    CLASS()
public:
    static void init();
    static WireTypes types();
};
