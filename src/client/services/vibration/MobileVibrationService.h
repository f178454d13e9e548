#pragma once

#include "starpak/vibration/VibrationService.h"

// Vibration on the phones. Not built yet: the way to it.
class MobileVibrationService : public MuteVibrationService {
    CLASS()
public:
    // Takes over the program's vibration where the device can.
    virtual void init() {}
};
