#pragma once

#include "runtime/Runtime.h"

// Opens links.
class NavigateToUrlHelper : public Object {
    CLASS()
public:
    // Opens the link in a new window of the system's browser. If it describes a text to share, the share service gets
    // it instead.
    static void navigate(Text url);
};
