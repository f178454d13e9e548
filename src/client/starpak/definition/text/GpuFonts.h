#pragma once

#include "runtime/Runtime.h"

// The outline fonts of the program by name and alias, each with what its letters are moved down by.
class GpuFonts : public Object {
    CLASS()
public:
    static void putFont(Text fontName, Ref<List<Text>> aliases, double magicOffset);
    static bool isFontRegistered(Text fontName);
    // The registered name; a name that is unknown comes back as it is.
    static Text getFontName(Text fontName);
    // Of a registered name, not of an alias; 0 when there is none.
    static double getMagicOffset(Text fontName);
    static double getFontOffset(Text fontName) { return getMagicOffset(fontName); }
};
