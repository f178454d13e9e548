#pragma once

#include "common/gui/Axis.h"

// The direction in which a scroll pane moves.
class ScrollAxis : public Axis {
    CLASS()
public:
    static Constant<ScrollAxis> X, Y;

    // Returns the axis with this name, or null for null. Throws an error for an unknown name.
    static Ref<ScrollAxis> from(Text name) { return constantNamed<ScrollAxis>(name); }
};
