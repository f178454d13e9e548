#pragma once

#include "runtime/Runtime.h"

// What was set on this device.
class MobileApplicationConfiguration : public Object {
    CLASS()
public:
    static inline Ref<MobileApplicationConfiguration> instance;

    // Host and port; null when unset.
    virtual Text getDesignersAssetsServerUrl() { return nullptr; }
};
