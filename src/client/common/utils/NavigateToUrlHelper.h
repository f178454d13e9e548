#pragma once

#include "runtime/Runtime.h"

class NavigateToUrlHelper : public Object {
    CLASS()
public:
    // Opens a link in the system's browser, each in a window of its own. A text to share goes to the share service.
    static void navigate(Text url);
};
