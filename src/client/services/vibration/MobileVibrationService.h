#pragma once

#include "starpak/vibration/VibrationService.h"

// Vibration on the phones.
class MobileVibrationService : public Object, public virtual IVibrationService {
    CLASS()
public:
    // The first one of a process takes over the program's vibration.
    virtual void init();

    void vibrate(Ref<List<int>> pattern) override;
    void vibrateOnce(int durationMillis) override;
    void cancel() override;

private:
    static inline bool _isStarted = false;
};
