#pragma once

#include "runtime/Runtime.h"

// Registers functions of the challenges, the buddy team and some smaller features in the SharedMap, where the rest of
// the program finds them by name without knowing their classes.
class SharedMapHelper : public Object {
    CLASS()
public:
    static void initSharedMap();

private:
    static void registerBuddyTeam();
    static void registerOthers();
    static void registerChallenges();
};
