#pragma once

#include "runtime/Runtime.h"

// What the main stages of all kinds of rooms are.
class IRoomMainStage : public Interface {
    INTERFACE()
};
