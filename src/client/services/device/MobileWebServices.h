#pragma once

#include "ConnectionType.h"
#include "runtime/Geometry.h"

class ITask;

// Information about the device on which the application runs.
class IDeviceService : public Interface {
    INTERFACE()
    // Returns the device's id, or null if it has none.
    virtual Text uniqueId() = 0;
    virtual Ref<ConnectionType> connectionType() = 0;
    // The place of the keyboard on the screen, in pixels.
    virtual int keyboardHeight() = 0;
    virtual int keyboardY() = 0;
    virtual Rectangle keyboardSoftKeyRectangle() = 0;
    // The codes of the device's locale. Null if it has none.
    virtual Text language() = 0;
    virtual Text country() = 0;
};

// Decides whether the player should be told about a newer version, and creates the popup for that.
class INewAppVersionService : public Interface {
    INTERFACE()
    virtual bool shouldShowUpgradePopup() = 0;
    virtual Ref<ITask> getPopup() = 0;
};

// Gives access to the services for information about the device and about newer versions of the application. They are
// null until the game controller sets them, and then stay the same as long as the process.
class MobileWebServices : public Object {
    CLASS()
public:
    static inline Ref<IDeviceService> deviceService;
    static inline Ref<INewAppVersionService> newAppVersionService;
};
