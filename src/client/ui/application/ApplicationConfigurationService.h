#pragma once

#include "runtime/Runtime.h"

// The part of the device's configuration that the whole program may use.
class IApplicationConfiguration : public Interface {
    INTERFACE()
    virtual bool isConnectedToFacebook() = 0;
    virtual void setConnectedToFacebook(bool connected) = 0;
};

// Gives access to the device's configuration from anywhere.
class ApplicationConfigurationService : public Object {
    CLASS()
public:
    // The device's configuration. Set by the game controller when the application starts, and null before that.
    static inline Ref<IApplicationConfiguration> configurationService;
};
