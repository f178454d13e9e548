/*
 * Converts between texts and their percent escapes. `encodeUriComponent` and `decodeUriComponent`
 * work on UTF-8 bytes, so that one character may take several escapes, whereas
 * `decodeLegacyEscapes` works on UTF-16 units. Both decoders read digits with `hexAt`, but only
 * `decodeUriComponent` rejects malformed escapes.
 */
#include "platform/data/Uri.h"

#include "runtime/Error.h"
#include "runtime/Number.h"

Text encodeUriComponent(const Text& text)
{
    constexpr std::string_view plain = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_.!~*'()";
    constexpr char digits[] = "0123456789ABCDEF";
    std::string result;
    for (char c : text.view()) {
        // Bytes above 127 aren't in the list, so é becomes %C3%A9.
        if (plain.find(c) != std::string_view::npos)
            result += c;
        else
            result.append({'%', digits[uint8_t(c) >> 4], digits[uint8_t(c) & 15]});
    }
    return result;
}

// Returns the value of `count` hexadecimal digits at a place, or -1 if they aren't there.
static int hexAt(std::string_view text, size_t at, size_t count)
{
    // substr would throw if the place were beyond the end.
    std::string_view digits = text.substr(std::min(at, text.size()), count);
    if (digits.size() < count || digits.find_first_not_of("0123456789abcdefABCDEF") != std::string_view::npos)
        return -1;
    return toInt32(wholeNumber("0x" + std::string(digits)));
}

static bool isUtf8(const std::string& chars)
{
    // The conversion to UTF-16 replaces invalid bytes, so that the text changes.
    return Text::ofUtf16(Text(chars).utf16()).view() == chars;
}

Text decodeUriComponent(const Text& text)
{
    std::string_view rest = text.view();
    std::string result;
    for (size_t at = 0; at < rest.size(); ++at) {
        if (rest[at] != '%') {
            result += rest[at];
            continue;
        }
        int byte = hexAt(rest, at + 1, 2);
        if (byte < 0)
            throw Error("malformed escape in " + text, 1052);
        result += char(byte);
        at += 2;
    }
    // Check only the whole result, as a single escape may be just a part of a character.
    if (!isUtf8(result))
        throw Error("the escapes in " + text + " aren't valid UTF-8", 1052);
    return result;
}

Text decodeLegacyEscapes(const Text& text)
{
    std::u16string result;
    std::u16string units = text.utf16();
    // Has one char for each unit, so that both share their indexes. Characters beyond ASCII become
    // spaces, which are neither % nor digits.
    std::string ascii(units.size(), ' ');
    for (size_t i = 0; i < units.size(); ++i)
        ascii[i] = units[i] < 128 ? char(units[i]) : ' ';
    for (size_t at = 0; at < units.size(); ++at) {
        bool isLong = at + 1 < ascii.size() && ascii[at + 1] == 'u';
        int unit = ascii[at] == '%' ? hexAt(ascii, at + (isLong ? 2 : 1), isLong ? 4 : 2) : -1;
        result += unit < 0 ? units[at] : char16_t(unit);
        // The loop adds the last step itself: %u0041 takes 5 + 1 units and gives A.
        if (unit >= 0)
            at += isLong ? 5 : 2;
    }
    return Text::ofUtf16(result);
}
