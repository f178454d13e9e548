#pragma once

#include "runtime/Class.h"

// The base of messages in a context (see Context.h) that every handler must get. If a handler fails, its error is
// reported as uncaught, and the next one is still called.
class MessageForAll : public Interface {
    INTERFACE()
};
