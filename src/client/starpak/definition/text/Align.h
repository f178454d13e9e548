#pragma once

#include "runtime/Enum.h"

// The horizontal or vertical alignment of a text in a bitmap font.
class Align : public Enum {
    CLASS()
public:
    static Constant<Align> Left, Right, Center, Top, Bottom;

    // Returns the alignment with this code. Returns null for -1 and every unknown code.
    static Ref<Align> fromCode(int code) { return constantAt<Align>(code); }
    // Returns the alignment with this name, in upper or lower case, or null if there is none.
    static Ref<Align> fromString(Text text);
};
