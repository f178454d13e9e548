#pragma once

#include "runtime/Runtime.h"

// A screen that shows how far something has come.
class IUpdatableText : public Interface {
    INTERFACE()
    virtual void updateText(Text text) = 0;
};
