#pragma once

#include "common/utils/HashMap.h"

// Values that the clips of all packages share. Paths in the artwork call this map "SharedMap()". It is cleared at every
// restart.
class RaraMap : public Object {
    CLASS()
public:
    PROPERTY static Ref<HashMap> map();

private:
    static void onRestart();
    static inline Ref<HashMap> _map;
};
