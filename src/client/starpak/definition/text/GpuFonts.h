#pragma once

#include "runtime/Runtime.h"

// The application's outline fonts, which can be found by name and alias. Each font has an offset by which its letters
// are moved down.
class GpuFonts : public Object {
    CLASS()
public:
    static void putFont(Text fontName, Ref<List<Text>> aliases, double magicOffset);
    static bool isFontRegistered(Text fontName);
    // Returns the registered name for a name or alias. Returns an unknown name unchanged.
    static Text getFontName(Text fontName);
    // Returns how far the letters of the font are moved down, or 0 if the font is unknown. Takes a registered name, not
    // an alias.
    static double getMagicOffset(Text fontName);
    static double getFontOffset(Text fontName) { return getMagicOffset(fontName); }
};
