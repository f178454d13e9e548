#pragma once

#include "common/gui/Axis.h"

// The direction in which a swipe list moves.
class SwipeAxis : public Axis {
    CLASS()
public:
    static Constant<SwipeAxis> X, Y;

    // Returns the axis with this name, or null for null. Throws an error for an unknown name.
    static Ref<SwipeAxis> from(Text name) { return constantNamed<SwipeAxis>(name); }
};
