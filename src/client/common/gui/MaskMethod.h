#pragma once

#include "runtime/Runtime.h"

class MaskMethod : public Enum {
    CLASS()
public:
    static Constant<MaskMethod> ScrollRect, ObjectClip;
};
