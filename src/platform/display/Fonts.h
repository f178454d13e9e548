#pragma once

#include "runtime/Runtime.h"

// Outline fonts, by family name. Bold and italic ones are fonts of their own: the first of a family has its name,
// each other one is found as "Family Style".
class Fonts {
public:
    struct Font {
        Text name, style, type;
    };
    // Registers every font of the file, for good, and tells which. An Error when it has none.
    static std::vector<Font> add(Ref<Bytes> file);
    static bool has(const Text& name);
    // There from the start, for texts whose font is not registered.
    static Text standard();
};
