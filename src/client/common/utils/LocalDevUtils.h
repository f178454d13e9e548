#pragma once

#include "runtime/Runtime.h"

// The set-up on a developer's own machine.
class LocalDevUtils : public Object {
    CLASS()
public:
    // Keeps the calls that poll the server out of the log.
    static void init();
    static bool isLocalDev();
    static bool isDeveloper(Text name);
    // As the tester tools stored it, "" without one; null outside the set-up.
    static Text getCurrentDeveloperName();
};
