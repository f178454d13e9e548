#pragma once

#include "ConnectionType.h"
#include "runtime/Geometry.h"

class ITask;

// What the program asks of the device that it runs on.
class IDeviceService : public Interface {
    INTERFACE()
    // Null where the device has none.
    virtual Text uniqueId() = 0;
    virtual Ref<ConnectionType> connectionType() = 0;
    // Of the keyboard on the screen, in pixels.
    virtual int keyboardHeight() = 0;
    virtual int keyboardY() = 0;
    virtual Rectangle keyboardSoftKeyRectangle() = 0;
    // Codes of the device's locale; null where it has none.
    virtual Text language() = 0;
    virtual Text country() = 0;
};

// Whether there is a newer version to tell the player of, and what tells it.
class INewAppVersionService : public Interface {
    INTERFACE()
    virtual bool shouldShowUpgradePopup() = 0;
    virtual Ref<ITask> getPopup() = 0;
};

// Null until the game controller fills them, and there for good from then on.
class MobileWebServices : public Object {
    CLASS()
public:
    static inline Ref<IDeviceService> deviceService;
    static inline Ref<INewAppVersionService> newAppVersionService;
};
