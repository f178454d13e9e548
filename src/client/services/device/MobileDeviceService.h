#pragma once

#include "services/device/MobileWebServices.h"

// Provides information about the phone. The emulator and Windows have no id and no locale here, and are treated as
// connected by wifi.
class MobileDeviceService : public Object, public virtual IDeviceService {
    CLASS()
public:
    // Starts the native extensions, which are libraries for functions of the device. Does so only once in a process.
    virtual void init();

    PROPERTY Text uniqueId() override;
    PROPERTY Ref<ConnectionType> connectionType() override;
    PROPERTY int keyboardHeight() override;
    PROPERTY int keyboardY() override;
    PROPERTY Rectangle keyboardSoftKeyRectangle() override;
    PROPERTY Text language() override;
    PROPERTY Text country() override;
    void printUniqueId();

private:
    static inline bool _isStarted = false;
    Text _uniqueId;
};
