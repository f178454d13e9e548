#pragma once

#include "runtime/Runtime.h"

// Pages with a button to the one before and one to the next.
class PagedButtonView : public Object {
    CLASS()
public:
    // Lets frame labels name it.
    static void register_() {}
};
