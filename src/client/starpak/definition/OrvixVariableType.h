#pragma once

#include "runtime/Enum.h"

// The kinds of values that records carry.
class OrvixVariableType : public Enum {
    CLASS()
public:
    static Constant<OrvixVariableType> Null, String1, Integer, Number, Boolean, Array, Map;

    static Ref<OrvixVariableType> fromCode(int code) { return constantAt<OrvixVariableType>(code); }
};
