#pragma once

#include "runtime/MessageForAll.h"

// No result will come for the spin that was asked for, and the server has taken no bet. The player is told right
// afterwards.
class SpinRefusedMessage : public Object, public virtual MessageForAll {
    CLASS()
};
