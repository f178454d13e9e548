#include "platform/display/Fonts.h"

#include "platform/display/FontFace.h"
#include "platform/display/FontRegistry.h"

// This font is part of the program, so that there is always one to write with.
#define INCLUDED_FILE(name, path)                                                                                      \
    asm(".pushsection .rodata\n.globl " #name ", " #name "End\n" #name ": .incbin \"" FONT_FOLDER path "\"\n" #name    \
        "End: .byte 0\n.popsection");                                                                                  \
    extern "C" const uint8_t name[], name##End[];

INCLUDED_FILE(standardFont, "/Manrope-Bold.ttf")
// This font has most alphabets and symbols, and shows a plain box for missing characters.
INCLUDED_FILE(signsFont, "/DejaVuSans-Bold.ttf")

FontRegistry& fontRegistry()
{
    static auto& made = *[] {
        auto* fonts = new FontRegistry;
        fonts->add({standardFont, standardFontEnd});
        fonts->add({signsFont, signsFontEnd});
        return fonts;
    }();
    return made;
}

std::vector<Fonts::Font> Fonts::add(Ref<Bytes> file)
{
    auto kept = std::make_unique<std::vector<uint8_t>>(file->data);
    auto added = fontRegistry().add(*kept);
    fontRegistry().files.push_back(std::move(kept)); // Fonts are never unloaded.
    return added;
}

bool Fonts::has(const Text& name) { return fontRegistry().byName.contains(name); }

Text Fonts::standard() { return fontRegistry().faces.front()->family; }
