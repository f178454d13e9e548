#pragma once

#include "runtime/Runtime.h"

// Notes at the server what happened to a player.
class PlayerLoggingPm : public Object {
    CLASS()
public:
    PROPERTY static Ref<PlayerLoggingPm> instance()
    {
        if (!_instance)
            _instance = make<PlayerLoggingPm>();
        return _instance;
    }
    // The domain is "application", "room" or "payment". No failure is seen.
    void logEvent(Text message, Text domain = nullptr);

private:
    static inline Ref<PlayerLoggingPm> _instance;
};
