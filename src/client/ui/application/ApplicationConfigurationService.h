#pragma once

#include "runtime/Runtime.h"

// What the whole program may ask of the device's configuration.
class IApplicationConfiguration : public Interface {
    INTERFACE()
    virtual bool isConnectedToFacebook() = 0;
    virtual void setConnectedToFacebook(bool connected) = 0;
};

class ApplicationConfigurationService : public Object {
    CLASS()
public:
    // Null until the game controller fills it, at each start.
    static inline Ref<IApplicationConfiguration> configurationService;
};
