#pragma once

#include "runtime/Runtime.h"

// Where a bitmap font is that several packages use.
class SharedOrvixTextField : public Object {
    CLASS()
public:
    explicit SharedOrvixTextField(Text resourcePath = nullptr) : resourcePath(std::move(resourcePath)) {}

    // The package that has it, and the name under which all such packages export theirs.
    Text resourcePath;
    Text externalLinkageName = "$_Orvix_BitmapFonts_$";
};

// All of them, by id and language: "title.English".
class SharedOrvixTextFields : public Object {
    CLASS()
public:
    // From {"fonts": {"title.latin": path}, "languageGroups": {"latin": ["English", "German"]}}; null gives none.
    static void init(Ref<MapBase> configuration);
    // Null before the first init().
    PROPERTY static Ref<SharedOrvixTextFields> instance() { return _instance; }

    void registerFont(Text fontKey, Text resourcePath);
    // Null when there is none.
    Ref<SharedOrvixTextField> getDefinition(Text fontKey) const;

private:
    static inline Ref<SharedOrvixTextFields> _instance;
    Ref<Map<Text, Ref<SharedOrvixTextField>>> _fonts = make<Map<Text, Ref<SharedOrvixTextField>>>();
};
