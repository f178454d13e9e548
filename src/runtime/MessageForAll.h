#pragma once

#include "runtime/Class.h"

// A message that every handler in a context must get. If a handler fails, its error is reported as uncaught, and the
// next one is still called.
class MessageForAll : public Interface {
    INTERFACE()
};
