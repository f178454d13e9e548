#pragma once

#include "services/device/MobileWebServices.h"

// There is no way to ask the device yet.
class MobileDeviceService : public Object, public virtual IDeviceService {
    CLASS()
public:
    virtual void init() {}

    PROPERTY Ref<ConnectionType> connectionType() override { return ConnectionType::unknown; }
    PROPERTY Text language() override { return nullptr; }
    PROPERTY Text country() override { return nullptr; }
};
