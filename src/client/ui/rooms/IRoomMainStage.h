#pragma once

#include "runtime/Runtime.h"

// Implemented by the main stages of all kinds of rooms.
class IRoomMainStage : public Interface {
    INTERFACE()
};
