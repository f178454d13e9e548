#pragma once

#include "starpak/vibration/VibrationService.h"

// Vibration on the phones. There is no way to it yet.
class MobileVibrationService : public MuteVibrationService {
    CLASS()
public:
    // Takes over the program's vibration where the device can.
    virtual void init() {}
};
