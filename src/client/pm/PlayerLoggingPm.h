#pragma once

#include "runtime/Runtime.h"

// Reports to the server what has happened to the player.
class PlayerLoggingPm : public Object {
    CLASS()
public:
    PROPERTY static Ref<PlayerLoggingPm> instance()
    {
        if (!_instance)
            _instance = make<PlayerLoggingPm>();
        return _instance;
    }
    // Sends the message to the server. The domain is "application", "room" or "payment". Errors are ignored.
    void logEvent(Text message, Text domain = nullptr);

private:
    static inline Ref<PlayerLoggingPm> _instance;
};
