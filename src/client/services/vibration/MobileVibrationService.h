#pragma once

#include "starpak/vibration/VibrationService.h"

// Makes phones vibrate.
class MobileVibrationService : public Object, public virtual IVibrationService {
    CLASS()
public:
    // Installs this service. Only the first call in a process has an effect.
    virtual void init();

    void vibrate(Ref<List<int>> pattern) override;
    void vibrateOnce(int durationMillis) override;
    void cancel() override;

private:
    static inline bool _isStarted = false;
};
