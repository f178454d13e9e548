#pragma once

#include "runtime/Runtime.h"

// A loading screen whose text can be changed, to tell the player about the progress.
class IUpdatableText : public Interface {
    INTERFACE()
    virtual void updateText(Text text) = 0;
};
