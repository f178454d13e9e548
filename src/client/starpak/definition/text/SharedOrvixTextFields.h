#pragma once

#include "runtime/Runtime.h"

// A bitmap font that several packages use.
class SharedOrvixTextField : public Object {
    CLASS()
public:
    explicit SharedOrvixTextField(Text resourcePath = nullptr) : resourcePath(std::move(resourcePath)) {}

    // The path of the package with the font, and the font's linkage name there. The name is the same for all shared
    // fonts.
    Text resourcePath;
    Text externalLinkageName = "$_Orvix_BitmapFonts_$";
};

// All shared bitmap fonts. Their keys consist of the font's id and a language, such as "title.English".
class SharedOrvixTextFields : public Object {
    CLASS()
public:
    // Creates the instance from a configuration of this form: {"fonts": {"title.latin": path}, "languageGroups":
    // {"latin": ["English", "German"]}}. If it is null, there are no fonts.
    static void init(Ref<MapBase> configuration);
    // The object that contains all shared fonts. Null before init().
    PROPERTY static Ref<SharedOrvixTextFields> instance() { return _instance; }

    void registerFont(Text fontKey, Text resourcePath);
    // Returns the font with this key, such as "title.English", or null if there is none.
    Ref<SharedOrvixTextField> getDefinition(Text fontKey) const;

private:
    static inline Ref<SharedOrvixTextFields> _instance;
    Ref<Map<Text, Ref<SharedOrvixTextField>>> _fonts = make<Map<Text, Ref<SharedOrvixTextField>>>();
};
