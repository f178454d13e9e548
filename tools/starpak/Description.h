#pragma once

#include "runtime/Runtime.h"

#include <filesystem>
#include <set>

// A line of a package description, with the more indented lines below it:
//
//     text score "0" font=title size=24     // words, then options
//         glow color=#ffcc00
//
// A text that contains blanks or "//" must be in quotes. In quotes, \n is a line break.
struct DescriptionLine {
    struct Word {
        std::string text;
        bool quoted = false;
        mutable bool used = false;
    };

    const Word* option(const std::string& name) const;
    // Returns null if the line has fewer words.
    const Word* word(size_t at) const { return at < words.size() ? &words[at] : nullptr; }
    const std::string& kind() const { return words[0].text; }
    [[noreturn]] void fail(const std::string& what) const;
    // Fails if there is an option or a child line that no code has used. The error message lists the `known` options.
    void failIfUnused(const std::set<std::string>& known) const;

    std::string file;
    int number = 0;
    std::vector<Word> words;
    std::vector<std::pair<std::string, Word>> options;
    std::vector<DescriptionLine> children;
    mutable bool used = false;
};

// Returns the lines of the file that aren't indented. They contain the others as children.
std::vector<DescriptionLine> readDescription(const std::filesystem::path& file);

// Returns " (did you mean ...?)" with the most similar known word, or an empty text if none is similar.
std::string suggestion(const std::string& word, const std::set<std::string>& known);
