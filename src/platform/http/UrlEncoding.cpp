/*
 * Converts text to a URL component and back, byte by byte. Decoding collects all bytes before it
 * checks them as UTF-8, because one character can be spread over several escapes. A plus sign
 * stays a plus sign when decoded.
 */
#include "platform/http/UrlEncoding.h"

#include "runtime/Error.h"
#include "runtime/Number.h"

Text percentEncoded(const Text& text)
{
    constexpr char digits[] = "0123456789ABCDEF";
    std::string out;
    for (char c : text.view()) {
        if (std::isalnum(uint8_t(c)) || std::strchr("-_.!~*'()", c)) {
            out += c;
            continue;
        }
        out += '%';
        // The high half comes first: byte 0xC3 becomes %C3.
        out += digits[uint8_t(c) >> 4];
        out += digits[uint8_t(c) & 15];
    }
    return out;
}

// Whether all of it is well-formed UTF-8.
static bool isText(std::string_view bytes)
{
    for (size_t i = 0; i < bytes.size();) {
        auto first = uint8_t(bytes[i]);
        // -1 marks bytes that can't begin a character: continuation bytes, C0, C1, and F5 upwards.
        int more = first < 0x80 ? 0 : first < 0xC2 ? -1 : first < 0xE0 ? 1 : first < 0xF0 ? 2 : first < 0xF5 ? 3 : -1;
        if (more < 0 || i + size_t(more) >= bytes.size())
            return false;
        for (int k = 1; k <= more; ++k)
            if ((bytes[i + size_t(k)] & 0xC0) != 0x80)
                return false;
        auto second = more ? uint8_t(bytes[i + 1]) : 0;
        // The second byte reveals overlong forms (after E0 and F0), surrogates (after ED) and code
        // points above U+10FFFF (after F4).
        if ((first == 0xE0 && second < 0xA0) || (first == 0xED && second > 0x9F) || (first == 0xF0 && second < 0x90)
            || (first == 0xF4 && second > 0x8F))
            return false;
        i += size_t(more) + 1;
    }
    return true;
}

Text percentDecoded(const Text& text)
{
    std::string out;
    std::string_view rest = text.view();
    for (size_t i = 0; i < rest.size(); ++i) {
        if (rest[i] != '%') {
            out += rest[i];
            continue;
        }
        auto digits = rest.substr(i + 1, 2);
        if (digits.size() < 2 || !std::isxdigit(uint8_t(digits[0])) || !std::isxdigit(uint8_t(digits[1])))
            throw Error("No percent escape at \"" + Text(rest.substr(i, 3)) + "\" in " + text);
        out += char(toInt32(wholeNumber("0x" + std::string(digits))));
        // Skips the two digits; the loop itself steps past the percent sign.
        i += 2;
    }
    if (!isText(out))
        throw Error("The percent escapes give no text: " + text);
    return out;
}
