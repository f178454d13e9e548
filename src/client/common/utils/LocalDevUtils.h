#pragma once

#include "runtime/Runtime.h"

// Helps developers who run the program on their own machine.
class LocalDevUtils : public Object {
    CLASS()
public:
    // Keeps the calls that poll the server out of the log.
    static void init();
    static bool isLocalDev();
    static bool isDeveloper(Text name);
    // Returns the name that the developer has entered in the tester tools, or "" if there is none. Returns null if the
    // program doesn't run on a developer's machine.
    static Text getCurrentDeveloperName();
};
