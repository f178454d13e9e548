#pragma once

#include "runtime/Runtime.h"

class DisplayObject;

// The tools of developers and test players inside the running game. Not built yet: the tools.
class DemoHookManagerNew : public Object {
    CLASS()
public:
    // A touch on the statistics opens the tools.
    static void addStatsDisplayTouchForDemoHook(Ref<DisplayObject>) {}
};
