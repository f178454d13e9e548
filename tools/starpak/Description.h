#pragma once

#include "runtime/Runtime.h"

#include <filesystem>
#include <set>

// A line of a description, and those below it that stand further in:
//
//     text score "0" font=title size=24     // words, then options
//         glow color=#ffcc00
//
// What has a blank or "//" in it stands in quotes; \n in there is a line break.
struct DescriptionLine {
    struct Word {
        std::string text;
        bool quoted = false;
        mutable bool used = false;
    };

    const Word* option(const std::string& name) const;
    // Null when there is none.
    const Word* word(size_t at) const { return at < words.size() ? &words[at] : nullptr; }
    const std::string& kind() const { return words[0].text; }
    [[noreturn]] void fail(const std::string& what) const;
    // An error for the first option or line that nobody has asked for.
    void failIfUnused(const std::set<std::string>& known) const;

    std::string file;
    int number = 0;
    std::vector<Word> words;
    std::vector<std::pair<std::string, Word>> options;
    std::vector<DescriptionLine> children;
    mutable bool used = false;
};

// The lines of a file that stand at its edge.
std::vector<DescriptionLine> readDescription(const std::filesystem::path& file);

// The most similar one, as " (did you mean ...?)"; "" when none is near.
std::string suggestion(const std::string& word, const std::set<std::string>& known);
