#pragma once

#include "ui/application/layout/GameLayout.h"

// Knows how large the screen is in the hand, and which layout suits it.
class IDeviceLayoutHelper : public Interface {
    INTERFACE()
    // Null until the art that describes the layouts is there.
    virtual Ref<GameLayout> getDeviceGameLayout() = 0;
    // Needs no art.
    virtual Ref<GameLayoutType> getDeviceGameLayoutTypeBeforeLogin() = 0;
    virtual void initDevicePPI() = 0;
    virtual double pixelsToMilimeters(double pixels) = 0;
};

// The one for this device, installed at launch.
class DeviceLayoutHelper : public Object {
    CLASS()
public:
    PROPERTY static void setInstance(Ref<IDeviceLayoutHelper> instance) { _instance = instance; }
    static Ref<IDeviceLayoutHelper> getInstance() { return _instance; }

private:
    static inline Ref<IDeviceLayoutHelper> _instance;
};

// A desktop has one layout, and lengths mean nothing there.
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
