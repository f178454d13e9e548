#pragma once

#include "ui/application/layout/GameLayout.h"

// Knows the physical size of the screen, and which layout suits it.
class IDeviceLayoutHelper : public Interface {
    INTERFACE()
    // Returns the layout for this device, or null until the art that describes the layouts is loaded.
    virtual Ref<GameLayout> getDeviceGameLayout() = 0;
    // Returns whether the device is a phone, a tablet or a desktop. Also works before any art is loaded.
    virtual Ref<GameLayoutType> getDeviceGameLayoutTypeBeforeLogin() = 0;
    virtual void initDevicePPI() = 0;
    virtual double pixelsToMilimeters(double pixels) = 0;
};

// Gives access to the IDeviceLayoutHelper for this device, which knows the size of the screen. It is set at launch.
class DeviceLayoutHelper : public Object {
    CLASS()
public:
    PROPERTY static void setInstance(Ref<IDeviceLayoutHelper> instance) { _instance = instance; }
    static Ref<IDeviceLayoutHelper> getInstance() { return _instance; }

private:
    static inline Ref<IDeviceLayoutHelper> _instance;
};

// The IDeviceLayoutHelper for desktops. They have one layout, and the physical size of their screens is unknown.
class WebDeviceLayoutHelper : public Object, public virtual IDeviceLayoutHelper {
    CLASS()
public:
    WebDeviceLayoutHelper() { _gameLayout->type = GameLayoutType::Web; }

    Ref<GameLayout> getDeviceGameLayout() override { return _gameLayout; }
    Ref<GameLayoutType> getDeviceGameLayoutTypeBeforeLogin() override { return _gameLayout->type; }
    void initDevicePPI() override {}
    double pixelsToMilimeters(double) override { return 0; }

private:
    const Ref<GameLayout> _gameLayout = make<GameLayout>();
};
