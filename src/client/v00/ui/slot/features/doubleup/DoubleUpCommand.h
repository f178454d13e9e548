#pragma once

#include "runtime/Runtime.h"

// Asks the server for a round of double-up.
// Not built yet: the call.
class DoubleUpCommand : public Object {
    CLASS()
};
