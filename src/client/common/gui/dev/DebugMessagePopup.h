#pragma once

#include "runtime/Class.h"

// Shows a problem to developers and test players, and writes it to the log for all.
class DebugMessagePopup : public Object {
    CLASS()
public:
    // In milliseconds; 0 leaves it open. Asked to throw, they end with an error of that text.
    static Ref<DebugMessagePopup> showSmallPopup(Text text, double closeInMs = 0, bool throwError = false);
    static Ref<DebugMessagePopup> showBigPopup(Text text, double closeInMs = 0, bool throwError = false);
};
