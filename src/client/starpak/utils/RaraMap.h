#pragma once

#include "common/utils/HashMap.h"

// Values that clips of all packages share; in their paths it is "SharedMap()". Empty again after every restart.
class RaraMap : public Object {
    CLASS()
public:
    PROPERTY static Ref<HashMap> map();

private:
    static void onRestart();
    static inline Ref<HashMap> _map;
};
