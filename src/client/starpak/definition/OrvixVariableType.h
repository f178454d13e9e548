#pragma once

#include "runtime/Enum.h"

// The types of the values in a package.
class OrvixVariableType : public Enum {
    CLASS()
public:
    static Constant<OrvixVariableType> Null, String1, Integer, Number, Boolean, Array, Map;

    static Ref<OrvixVariableType> fromCode(int code) { return constantAt<OrvixVariableType>(code); }
};
