/*
 * Turns an indented text file into a tree of lines with words and options. For each line, split
 * cuts the text into parts with takeWord, and readDescription finds the parent by the indentation.
 * Reading an option marks it as used. So failIfUnused must run after the code that reads the line,
 * and then reports what is left over, with a similar known name from suggestion.
 */
#include "tools/starpak/Description.h"

#include <fstream>
#include <numeric>

void DescriptionLine::fail(const std::string& what) const
{
    throw Error(file + ":" + std::to_string(number) + ": " + what);
}

const DescriptionLine::Word* DescriptionLine::option(const std::string& name) const
{
    for (auto& [key, value] : options)
        if (key == name) {
            // Only the first option with this name is found and marked. A second one stays unused,
            // so failIfUnused reports it.
            value.used = true;
            return &value;
        }
    return nullptr;
}

void DescriptionLine::failIfUnused(const std::set<std::string>& known) const
{
    for (auto& [key, value] : options)
        if (!value.used) {
            std::string all;
            for (auto& name : known)
                all += (all.empty() ? "" : ", ") + name;
            fail(kind() + " has no option " + key + suggestion(key, known) + "; its options are: " + all);
        }
    for (auto& child : children)
        if (!child.used)
            child.fail(child.kind() + " isn't allowed below " + kind());
}

// Returns how many letters must be changed, added or removed to turn one word into the other.
static size_t distance(const std::string& a, const std::string& b)
{
    // One row of the edit distance table is enough. Before row[j] is overwritten, it still holds
    // the value for one letter less of `a`, and `diagonal` keeps the old value to its left. For
    // "scrpt" and "script" the result is 1.
    std::vector<size_t> row(b.size() + 1);
    std::iota(row.begin(), row.end(), 0);
    for (size_t i = 1; i <= a.size(); ++i) {
        size_t diagonal = std::exchange(row[0], i);
        for (size_t j = 1; j <= b.size(); ++j)
            diagonal = std::exchange(row[j], std::min({row[j] + 1, row[j - 1] + 1, diagonal + (a[i - 1] != b[j - 1])}));
    }
    return row.back();
}

std::string suggestion(const std::string& word, const std::set<std::string>& known)
{
    auto nearest = std::min_element(
        known.begin(), known.end(), [&](auto& a, auto& b) { return distance(word, a) < distance(word, b); });
    // The limit grows with the word: 1 change for 3 letters, 2 for 4 and 3 for 8.
    if (nearest == known.end() || distance(word, *nearest) > 1 + word.size() / 4)
        return "";
    return " (did you mean " + *nearest + "?)";
}

// Removes the first word from the rest of a line, and returns it.
static DescriptionLine::Word takeWord(std::string_view& rest, const DescriptionLine& line)
{
    DescriptionLine::Word word;
    if (rest.empty() || rest[0] != '"') {
        size_t end = std::min(rest.find_first_of(" \t\r"), rest.size());
        word.text = rest.substr(0, end);
        rest.remove_prefix(end);
        return word;
    }
    word.quoted = true;
    for (size_t i = 1; i < rest.size(); ++i) {
        if (rest[i] == '"') {
            rest.remove_prefix(i + 1);
            return word;
        }
        // After a backslash, each character but n stands for itself. So \" doesn't end the text.
        if (rest[i] == '\\' && i + 1 < rest.size())
            word.text += rest[++i] == 'n' ? '\n' : rest[i];
        else
            word.text += rest[i];
    }
    line.fail("the text has no closing quote");
}

static void split(std::string_view text, DescriptionLine& line)
{
    for (;;) {
        text.remove_prefix(std::min(text.find_first_not_of(" \t\r"), text.size()));
        if (text.empty() || text.starts_with("//"))
            return;
        size_t letters = 0;
        while (letters < text.size() && isalpha(uint8_t(text[letters])))
            ++letters;
        // x=0..50 is an option, but "x=1" in quotes is a word, because no letters come before the
        // quote.
        if (letters > 0 && letters < text.size() && text[letters] == '=') {
            std::string name(text.substr(0, letters));
            text.remove_prefix(letters + 1);
            line.options.emplace_back(name, takeWord(text, line));
        } else {
            line.words.push_back(takeWord(text, line));
        }
    }
}

std::vector<DescriptionLine> readDescription(const std::filesystem::path& file)
{
    std::ifstream in(file);
    if (!in)
        throw Error("There is no file " + file.string());
    DescriptionLine root;
    // The lines that can still get children, with their indentation.
    std::vector<std::pair<int, DescriptionLine*>> open{{-1, &root}};
    std::string text;
    for (int number = 1; std::getline(in, text); ++number) {
        DescriptionLine line{file.string(), number};
        split(text, line);
        if (line.words.empty() && line.options.empty())
            continue;
        if (line.words.empty())
            line.fail("the line must begin with a word, not with an option");
        int indent = int(text.find_first_not_of(" \t"));
        // A parent must be less indented. After lines at 0, 4 and 8, a line at 4 closes those at 8
        // and 4 and goes below the one at 0. The root has -1, so it stays open.
        while (open.back().first >= indent)
            open.pop_back();
        // Adding a line can move the lines before it in memory. But they are no longer in `open` by then.
        auto& siblings = open.back().second->children;
        siblings.push_back(std::move(line));
        open.emplace_back(indent, &siblings.back());
    }
    return std::move(root.children);
}
