#pragma once

#include "OrvixEnvironment.h"

// Short notices on top of everything, for developers and test players.
class NativeStageMessage : public Object {
    CLASS()
public:
    // Also in production and staging.
    static inline bool Enabled = false;

    static void showNotification(Text text, int color = 0x660000, int durationMS = -1)
    {
        if (Enabled || OrvixEnvironment::current->isLabMode())
            showNotificationImpl(text, color, durationMS);
    }
    static void showNotificationImpl(Text text, int color = 0x660000, int durationMS = -1);
};
