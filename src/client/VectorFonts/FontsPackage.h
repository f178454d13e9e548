#pragma once

#include "platform/display/Fonts.h"

// The outline fonts of the application in one file: a zip archive of fonts, and of "dictionary.json". That says under
// which names texts ask for them:
//
//     [{"fqdn": "VectorFonts.ArialBold", "file": "Arimo-Bold.ttf", "aliases": ["Arial Bold"], "magicOffset": 6}]
class FontsPackage : public Object {
    CLASS()
public:
    // An Error when it is none.
    explicit FontsPackage(Ref<Bytes> archive);

    // Those records, in their order.
    PROPERTY Ref<List<Ref<Record>>> fontLinkageNames() const { return _records; }
    // From then on texts can be written in it. An Error when the package has no such font.
    UNLISTED const Fonts::Font& registerFont(const Text& fqdn);

private:
    Ref<Bytes> _archive;
    Ref<List<Ref<Record>>> _records = make<List<Ref<Record>>>();
    // By file: several records may share one.
    std::unordered_map<Text, Fonts::Font> _registered;
};
