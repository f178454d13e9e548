#pragma once

#include "runtime/Runtime.h"

// Makes the device vibrate.
class IVibrationService : public Interface {
    INTERFACE()
    // The pattern and the duration are in milliseconds.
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

// Gives access to the device's vibration. Does nothing on devices that haven't installed a service.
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
