#pragma once

#include "runtime/Runtime.h"

// How a part of a display object is hidden.
class MaskMethod : public Enum {
    CLASS()
public:
    static Constant<MaskMethod> ScrollRect, ObjectClip;
};
