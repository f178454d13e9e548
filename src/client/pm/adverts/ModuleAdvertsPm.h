#pragma once

#include "runtime/Runtime.h"

// Starts the adverts once the player has logged in. The web has none.
class ModuleAdvertsPm : public Object {
    CLASS()
public:
    void init();

private:
    void onApplicationLoginResponseArrived();
};
