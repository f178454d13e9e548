#pragma once

#include "runtime/Runtime.h"

class IVibrationService : public Interface {
    INTERFACE()
    // Durations in milliseconds.
    virtual void vibrate(Ref<List<int>> pattern) = 0;
    virtual void vibrateOnce(int durationMillis) = 0;
    virtual void cancel() = 0;
};

class MuteVibrationService : public Object, public virtual IVibrationService {
    CLASS()
public:
    void vibrate(Ref<List<int>>) override {}
    void vibrateOnce(int) override {}
    void cancel() override {}
};

// Makes the device vibrate, where one that can has set itself here.
class VibrationService : public Object {
    CLASS()
public:
    PROPERTY static Ref<IVibrationService> instance()
    {
        if (!_instance)
            _instance = make<MuteVibrationService>();
        return _instance;
    }
    PROPERTY static void setInstance(Ref<IVibrationService> service) { _instance = std::move(service); }

private:
    static inline Ref<IVibrationService> _instance;
};
