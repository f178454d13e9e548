#pragma once

#include "starpak/definition/text/LocalizedStrings.h"

// Reads the text file with translations that all packages share:
//
//     [English]
//     Lobby.welcome = "Welcome back"
//     # A note.
class LanguageFileParser : public Object {
    CLASS()
public:
    explicit LanguageFileParser(Text text) : _text(std::move(text)) {}
    // Returns the translations in the file. Ignores lines that it doesn't understand.
    Ref<LocalizedStrings> parse();

private:
    Text _text;
};
