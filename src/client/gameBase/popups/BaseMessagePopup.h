#pragma once

#include "runtime/Runtime.h"

// The base of all popups. There are none yet.
class BaseMessagePopup : public Object {
    CLASS()
public:
    // In seconds. With 0 it comes and goes at once.
    static inline double DEFAULT_SHOW_DURATION = 0.3;
    static inline double DEFAULT_HIDE_DURATION = 0.4;
    static inline double DEFAULT_DELAY_BEFORE_HIDING = 0;
};
