#pragma once

#include "runtime/Runtime.h"

// A loading screen that shows a text about the progress.
class IUpdatableText : public Interface {
    INTERFACE()
    virtual void updateText(Text text) = 0;
};
