#pragma once

#include "OrvixEnvironment.h"

// The application's model: what the server said at login.
class ApplicationPm : public Object {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<ApplicationPm> instance;

    // Whether developers' and testers' tools are open to this player.
    PROPERTY virtual bool devModeOrTestPlayer() { return OrvixEnvironment::current->isLabMode(); }
    // What the server sets for all players by a key; the default when it does not.
    virtual Text getSystemParameter(Text, Text defaultValue = nullptr) { return defaultValue; }
    static bool isDevModeOrTestPlayer()
    {
        return OrvixEnvironment::current->isLabMode() || (instance && instance->devModeOrTestPlayer());
    }
};
