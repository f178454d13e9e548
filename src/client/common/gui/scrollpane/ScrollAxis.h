#pragma once

#include "common/gui/Axis.h"

class ScrollAxis : public Axis {
    CLASS()
public:
    static Constant<ScrollAxis> X, Y;

    // Null for null; an error for another name.
    static Ref<ScrollAxis> from(Text name) { return constantNamed<ScrollAxis>(name); }
};
