#pragma once

#include "runtime/Runtime.h"

// Makes the device vibrate.
class IVibrationService : public Interface {
    INTERFACE()
    // Makes the device vibrate. The pattern is a list with the lengths of the pauses and vibrations, in milliseconds.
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

// Gives access to the service that makes this device vibrate. If none is installed, a service that does nothing is used
// instead.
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
