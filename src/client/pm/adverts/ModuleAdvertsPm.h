#pragma once

#include "runtime/Runtime.h"

// Starts the adverts once the player has logged in. There are none on the web.
class ModuleAdvertsPm : public Object {
    CLASS()
public:
    void init();

private:
    void onApplicationLoginResponseArrived();
};
