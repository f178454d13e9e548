#pragma once

#include "ConnectionType.h"

// What the program asks of the device that it runs on.
class IDeviceService : public Interface {
    INTERFACE()
    virtual Ref<ConnectionType> connectionType() = 0;
};

class MobileWebServices : public Object {
    CLASS()
public:
    // Null until the device has one.
    static inline Ref<IDeviceService> deviceService;
};
