#pragma once

#include "runtime/Runtime.h"

// Registers the buddy team, the challenges and some smaller module features in the SharedMap. The rest of the program
// uses them by name and needn't know their classes.
class SharedMapHelper : public Object {
    CLASS()
public:
    static void initSharedMap();

private:
    static void registerBuddyTeam();
    static void registerOthers();
    static void registerChallenges();
};
