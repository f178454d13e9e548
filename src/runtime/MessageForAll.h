#pragma once

#include "runtime/Class.h"

// A message of a context that every handler must get. The error of one is reported as uncaught, and the next is called.
class MessageForAll : public Interface {
    INTERFACE()
};
