#pragma once

#include "runtime/Runtime.h"

// Prepares the service that shows adverts, once the player has logged in. There are no adverts on the web.
class ModuleAdvertsPm : public Object {
    CLASS()
public:
    void init();

private:
    void onApplicationLoginResponseArrived();
};
