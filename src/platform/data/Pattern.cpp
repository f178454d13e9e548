#include "platform/data/Pattern.h"

#include "runtime/Error.h"

#include <regex>

// The library calls itself for every character: a longer text could exhaust the stack.
constexpr size_t kLongest = 10'000;

static std::wstring wide(const Text& text)
{
    std::u16string units = text.utf16();
    return {units.begin(), units.end()};
}

bool isMatch(const Text& text, const Text& expression)
{
    std::wstring chars = wide(text);
    if (chars.size() > kLongest)
        throw Error(Text("a text of ") + double(chars.size()) + " characters is too long for " + expression);
    try {
        return std::regex_search(chars, std::wregex(wide(expression)));
    } catch (const std::regex_error& error) {
        throw Error("the expression " + expression + " can't be used: " + error.what());
    }
}
