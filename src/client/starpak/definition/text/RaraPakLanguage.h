#pragma once

#include "runtime/Runtime.h"

class LocalizedStrings;
class OrvixTextField;
class RaraPak;

// The player's language, and the default language for texts that are missing. Localised clips have a frame for each
// language, with a label such as "#English".
class RaraPakLanguage : public Object {
    CLASS()
public:
    static inline Text DEFAULT_LANGUAGE, DEFAULT_LANGUAGE_FRAME_LABEL;
    static inline Text CURRENT_LANGUAGE, CURRENT_LANGUAGE_FRAME_LABEL;

    // Returns the text for this key from the given translations, or from those that all packages share. If it is
    // missing in the current language, the default language is used. Returns null if there is no text at all.
    static Text getText(Ref<LocalizedStrings> localizedStrings, Text key);
    static void updateTextIfExists(Ref<OrvixTextField> textField, Ref<RaraPak> pak, Text localizationKey);
    // Returns a text from the package "commons", or null if it isn't there.
    static Text getCommonText(Text stringId);
};
