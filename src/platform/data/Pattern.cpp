/*
 * Searches a text for a regular expression with PCRE2. The expression is compiled anew for each
 * call, so calls share no state. Invalid expressions and exceeded limits both end in `refuse`,
 * which turns PCRE2's error number into the message of an Error.
 */
#include "platform/data/Pattern.h"

#include "runtime/Error.h"

// This must come before the header: it makes names such as pcre2_compile stand for the functions
// that take 16-bit units.
#define PCRE2_CODE_UNIT_WIDTH 16
#include <pcre2.h>

// Some expressions would take practically forever. These limits are far above what sensible expressions need, and are
// reached in a fraction of a second.
constexpr uint32_t kMostSteps = 2'000'000;
constexpr uint32_t kMostKilobytes = 50'000;

[[noreturn]] static void refuse(const Text& expression, int reason)
{
    char16_t text[256];
    int length = pcre2_get_error_message(reason, reinterpret_cast<PCRE2_UCHAR*>(text), std::size(text));
    throw Error(
        "the expression " + expression + " can't be used: " + Text::ofUtf16({text, size_t(std::max(length, 0))}));
}

template <class T, void (*release)(T*)> using Held = std::unique_ptr<T, decltype([](T* held) { release(held); })>;

bool isMatch(const Text& text, const Text& expression)
{
    const std::u16string chars = text.utf16(), pattern = expression.utf16();
    // Interpret expressions as browsers do.
    constexpr uint32_t kOptions = PCRE2_ALT_BSUX | PCRE2_ALLOW_EMPTY_CLASS | PCRE2_MATCH_UNSET_BACKREF
        | PCRE2_DOLLAR_ENDONLY | PCRE2_NEVER_BACKSLASH_C;
    int error = 0;
    PCRE2_SIZE place = 0;
    Held<pcre2_code, pcre2_code_free> code(
        pcre2_compile(reinterpret_cast<PCRE2_SPTR>(pattern.data()), pattern.size(), kOptions, &error, &place, nullptr));
    if (!code)
        refuse(expression, error);
    // One pair of offsets is enough, since nobody asks where the groups lie.
    Held<pcre2_match_data, pcre2_match_data_free> found(pcre2_match_data_create(1, nullptr));
    Held<pcre2_match_context, pcre2_match_context_free> limits(pcre2_match_context_create(nullptr));
    pcre2_set_match_limit(limits.get(), kMostSteps);
    pcre2_set_heap_limit(limits.get(), kMostKilobytes);
    int result = pcre2_match(
        code.get(), reinterpret_cast<PCRE2_SPTR>(chars.data()), chars.size(), 0, 0, found.get(), limits.get());
    if (result < 0 && result != PCRE2_ERROR_NOMATCH)
        refuse(expression, result);
    // 0 is a match too: PCRE2 returns it if the expression has groups for which the single pair
    // has no room, as with (a) in "a".
    return result >= 0;
}
