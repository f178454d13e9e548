#pragma once

#include "runtime/Runtime.h"

// Whether the application is in the foreground. This is only known on iOS; on other platforms it always counts as
// active.
class HostApplicationState : public Object {
    CLASS()
public:
    PROPERTY static bool isActive() { return _active; }
    PROPERTY static bool isSuspended() { return !_active; }
    static void setActive(bool active)
    {
        if (std::exchange(_active, active) != active)
            stateChanged()->dispatch();
    }
    PROPERTY static Ref<Signal<>> stateChanged()
    {
        if (!_stateChanged)
            _stateChanged = make<Signal<>>();
        return _stateChanged;
    }

private:
    static inline bool _active = true;
    static inline Ref<Signal<>> _stateChanged;
};
