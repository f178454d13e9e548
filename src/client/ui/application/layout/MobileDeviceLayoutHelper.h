#pragma once

#include "ui/application/layout/DeviceLayoutHelper.h"

// Chooses between phone and tablet by the size of the screen in millimetres.
class MobileDeviceLayoutHelper : public Object, public virtual IDeviceLayoutHelper {
    CLASS()
public:
    Ref<GameLayout> getDeviceGameLayout() override;
    Ref<GameLayoutType> getDeviceGameLayoutTypeBeforeLogin() override;
    void initDevicePPI() override;
    // NaN where nobody knows how dense the pixels are.
    double pixelsToMilimeters(double pixels) override;

private:
    double getDevicePPI();
    static double computePPI();
    Ref<GameLayout> findBestLayout(double mmHeight, double screenRatio);
    bool buildLayouts(double screenRatio);

    // Pixels to an inch.
    double _ppi = NaN;
    // The first one stands in when none suits the device.
    Ref<List<Ref<GameLayout>>> _gameLayouts;
    Ref<GameLayout> _deviceGameLayout;
};
