#pragma once

#include "platform/display/Fonts.h"

// The application's outline fonts in one file: a zip archive with the font files and "dictionary.json", which says
// under which names texts refer to each font:
//
//     [{"fqdn": "VectorFonts.ArialBold", "file": "Arimo-Bold.ttf", "aliases": ["Arial Bold"], "magicOffset": 6}]
class FontsPackage : public Object {
    CLASS()
public:
    // Opens a fonts package. Throws an Error if the archive isn't a fonts package.
    explicit FontsPackage(Ref<Bytes> archive);

    // The records of "dictionary.json", in their order.
    PROPERTY Ref<List<Ref<Record>>> fontLinkageNames() const { return _records; }
    // Makes the font available to texts. Throws an Error if the package has no such font.
    UNLISTED const Fonts::Font& registerFont(const Text& fqdn);

private:
    Ref<Bytes> _archive;
    Ref<List<Ref<Record>>> _records = make<List<Ref<Record>>>();
    // Registered fonts by file name. Several records may share a file.
    std::unordered_map<Text, Fonts::Font> _registered;
};
