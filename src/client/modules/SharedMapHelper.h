#pragma once

#include "runtime/Runtime.h"

// Gives the rest of the program the buddy team, the challenges and some smaller module features under names of the
// SharedMap, so that it need not know their classes.
class SharedMapHelper : public Object {
    CLASS()
public:
    static void initSharedMap();

private:
    static void registerBuddyTeam();
    static void registerOthers();
    static void registerChallenges();
};
