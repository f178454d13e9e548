#pragma once

#include "ui/application/layout/DeviceLayoutHelper.h"

// Chooses between phone and tablet by the size of the screen in millimetres.
class MobileDeviceLayoutHelper : public Object, public virtual IDeviceLayoutHelper {
    CLASS()
public:
    Ref<GameLayout> getDeviceGameLayout() override;
    Ref<GameLayoutType> getDeviceGameLayoutTypeBeforeLogin() override;
    void initDevicePPI() override;
    // Converts a length on the screen to millimetres. Returns NaN if the pixel density of the screen is unknown.
    double pixelsToMilimeters(double pixels) override;

private:
    double getDevicePPI();
    static double computePPI();
    Ref<GameLayout> findBestLayout(double mmHeight, double screenRatio);
    bool buildLayouts(double screenRatio);

    // The pixel density of the screen, in pixels per inch.
    double _ppi = NaN;
    // The layouts that the art describes. If none of them suits the device, the first one is used.
    Ref<List<Ref<GameLayout>>> _gameLayouts;
    Ref<GameLayout> _deviceGameLayout;
};
