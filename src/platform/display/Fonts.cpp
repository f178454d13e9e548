#include "platform/display/FontFace.h"
#include "platform/display/SystemFonts.h"

// Part of the program, so that there is always something to write with.
#define INCLUDED_FILE(name, path)                                                                                      \
    asm(".pushsection .rodata\n.globl " #name ", " #name "End\n" #name ": .incbin \"" FONT_FOLDER path "\"\n" #name    \
        "End: .byte 0\n.popsection");                                                                                  \
    extern "C" const uint8_t name[], name##End[];
INCLUDED_FILE(standardFont, "/Manrope-Bold.ttf")
// Knows most alphabets and signs, and has a plain box for the others.
INCLUDED_FILE(signsFont, "/DejaVuSans-Bold.ttf")

struct FontRegistry {
    std::vector<std::unique_ptr<FontFace>> faces;
    std::unordered_map<Text, FontFace*> byName;
    std::vector<std::unique_ptr<std::vector<uint8_t>>> files;

    // The bytes must stay.
    std::vector<Fonts::Font> add(std::span<const uint8_t> file)
    {
        std::vector<std::unique_ptr<FontFace>> read;
        do
            read.push_back(std::make_unique<FontFace>(file, int(read.size())));
        while (int(read.size()) < read[0]->fontsInFile);

        std::vector<Fonts::Font> added;
        for (auto& face : read) {
            Text name = face->family;
            if (auto first = byName.find(name); first != byName.end() && first->second->style != face->style)
                name = name + " " + face->style;
            byName[name] = face.get();
            added.push_back({name, face->style, face->type});
            faces.push_back(std::move(face));
        }
        return added;
    }
};

static FontRegistry& registry()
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
    auto added = registry().add(*kept);
    registry().files.push_back(std::move(kept)); // Fonts are there for good.
    return added;
}

bool Fonts::has(const Text& name) { return registry().byName.contains(name); }

Text Fonts::standard() { return registry().faces.front()->family; }

FontFace& FontFace::named(const Text& name)
{
    auto& fonts = registry();
    auto found = fonts.byName.find(name);
    return found == fonts.byName.end() ? *fonts.faces.front() : *found->second;
}

FontFace& FontFace::with(char32_t character, FontFace& wanted)
{
    if (wanted.has(character))
        return wanted;
    auto& faces = registry().faces;
    for (auto& face : faces)
        if (face->has(character))
            return *face;
    // Line breaks and the like are in no font.
    auto* installed = character >= 0xa0 ? SystemFonts::ofThisDevice().with(character) : nullptr;
    return installed ? *installed : *faces[1];
}
