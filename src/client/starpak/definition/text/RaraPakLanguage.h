#pragma once

#include "runtime/Runtime.h"

class LocalizedStrings;
class OrvixTextField;
class RaraPak;

// The language that the player sees, and the one that stands in where a text is missing. Clips have a frame for each,
// labelled "#English".
class RaraPakLanguage : public Object {
    CLASS()
public:
    static inline Text DEFAULT_LANGUAGE, DEFAULT_LANGUAGE_FRAME_LABEL;
    static inline Text CURRENT_LANGUAGE, CURRENT_LANGUAGE_FRAME_LABEL;

    // From the table or the master table, first in the current language; null when no one has it.
    static Text getText(Ref<LocalizedStrings> localizedStrings, Text key);
    static void updateTextIfExists(Ref<OrvixTextField> textField, Ref<RaraPak> pak, Text localizationKey);
    // Of the package that all of the application shares; null when it isn't there.
    static Text getCommonText(Text stringId);
};
