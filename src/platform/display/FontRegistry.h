#pragma once

#include "platform/display/FontFace.h"
#include "platform/display/Fonts.h"

// All fonts that the program knows.
struct FontRegistry {
    std::vector<std::unique_ptr<FontFace>> faces;
    std::unordered_map<Text, FontFace*> byName;
    std::vector<std::unique_ptr<std::vector<uint8_t>>> files;

    // Registers all fonts in the file. The bytes must never be freed.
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

// Returns the registry, which has the built-in fonts from the start.
FontRegistry& fontRegistry();
