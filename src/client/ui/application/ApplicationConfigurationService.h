#pragma once

#include "runtime/Runtime.h"

// What the whole program may ask of the device's configuration.
class IApplicationConfiguration : public Interface {
    INTERFACE()
};

class ApplicationConfigurationService : public Object {
    CLASS()
public:
    static inline Ref<IApplicationConfiguration> configurationService;
};
