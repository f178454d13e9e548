#pragma once

#include "runtime/Runtime.h"

// The outline fonts that texts can use, by name. The first font of a family has the family's name. Other styles, such
// as bold and italic, are named "Family Style".
class Fonts {
public:
    struct Font {
        Text name, style, type;
    };
    // Registers all fonts in the file, and returns them. Throws an Error if there are none. Fonts are never removed.
    static std::vector<Font> add(Ref<Bytes> file);
    static bool has(const Text& name);
    // The name of the built-in font. It is also used for texts whose font isn't registered.
    static Text standard();
};
