#pragma once

#include "runtime/Runtime.h"

// Functions that shorten file names and paths.
class FileNameUtils : public Object {
    CLASS()
public:
    // Removes the last extension: "a.b.c" becomes "a.b".
    static Text removeExtension(Text name);
    // Removes slashes from the end of the path, and white space from both ends.
    static Text removeSlashesFromEnd(Text path);
};
