#pragma once

#include "common/gui/Axis.h"

class SwipeAxis : public Axis {
    CLASS()
public:
    static Constant<SwipeAxis> X, Y;

    // Null for null; an error for another name.
    static Ref<SwipeAxis> from(Text name) { return constantNamed<SwipeAxis>(name); }
};
