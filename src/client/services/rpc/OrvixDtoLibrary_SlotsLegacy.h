#pragma once

#include "services/rpc/OrvixDtoLibraries.h"

// The wire types of the older slot machines.
class OrvixDtoLibrary_SlotsLegacy : public Object, public virtual IOrvixDtoLibrary {
    CLASS()
public:
    static void init();
    static WireTypes types();
};
