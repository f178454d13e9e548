#pragma once

#include "runtime/MessageForAll.h"

// Dispatched if there won't be a result for the requested spin. The server hasn't taken a bet. The player is told
// immediately afterwards.
class SpinRefusedMessage : public Object, public virtual MessageForAll {
    CLASS()
};
