#pragma once

#include "runtime/Enum.h"

// Where a bitmap-font text stands in its box, across or upright.
class Align : public Enum {
    CLASS()
public:
    static Constant<Align> Left, Right, Center, Top, Bottom;

    // -1, and every unknown code, is null.
    static Ref<Align> fromCode(int code) { return constantAt<Align>(code); }
    // "left", "Center"; null for a text that names none.
    static Ref<Align> fromString(Text text);
};
