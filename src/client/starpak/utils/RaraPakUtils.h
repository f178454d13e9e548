#pragma once

#include "runtime/Runtime.h"

class RaraPakUtils : public Object {
    CLASS()
public:
    // The blend mode that a placed object's code stands for; "auto" for unknown ones.
    static Text toGpuBlendMode(int code);
    // A path that begins with "./" is one in the folder of the package; others stay as they are.
    static Text joinPaths(Text pakName, Text externalPakName);
};
