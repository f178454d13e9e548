#pragma once

#include "starpak/definition/text/LocalizedStrings.h"

// Reads the text file of translations that all packages share:
//
//     [English]
//     Lobby.welcome = "Welcome back"
//     # A note.
class LanguageFileParser : public Object {
    CLASS()
public:
    explicit LanguageFileParser(Text text) : _text(std::move(text)) {}
    // Passes over what is no line of it.
    Ref<LocalizedStrings> parse();

private:
    Text _text;
};
