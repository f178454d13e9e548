#pragma once

#include "platform/extensions/Device.h"
#include "services/device/MobileWebServices.h"

// Not built yet: all but the unique id.
class MobileDeviceService : public Object, public virtual IDeviceService {
    CLASS()
public:
    virtual void init() {}

    PROPERTY Text uniqueId() override { return DeviceInformation::the().uniqueId(); }
    PROPERTY Ref<ConnectionType> connectionType() override { return ConnectionType::unknown; }
    PROPERTY Text language() override { return nullptr; }
    PROPERTY Text country() override { return nullptr; }
};
