#pragma once

#include "runtime/Runtime.h"

class FileNameUtils : public Object {
    CLASS()
public:
    // a.b.c becomes a.b.
    static Text removeExtension(Text name);
    // And white space at both ends.
    static Text removeSlashesFromEnd(Text path);
};
