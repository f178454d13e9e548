#pragma once

#include "runtime/Runtime.h"

// The language that the player has chosen.
class LocalizationPm : public Object {
    CLASS()
public:
    // Before the server is known: from the store.
    static void bootInit();
};
