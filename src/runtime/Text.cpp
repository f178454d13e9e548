/*
 * Stores text as UTF-8 with a zero behind it, while lengths and positions count UTF-16 units. If
 * the `ascii` flag of a body is set, both counts agree and the bytes are indexed directly. Other
 * texts go through utf16() for each such question, and back through ofUtf16() if the result is a
 * text. Searches that return no position, such as those of replace() and split(), work on the
 * bytes.
 */
#include "runtime/Text.h"

#include "runtime/Error.h"
#include "runtime/Number.h"
#include "runtime/Value.h"

#include <algorithm>
#include <charconv>
#include <clocale>
#include <cwctype>

static bool isAscii(std::string_view chars)
{
    return std::none_of(chars.begin(), chars.end(), [](char c) { return c & 0x80; });
}

// Writes 0xE9 as C3 A9. Half of a surrogate pair is written like any other code below 0x10000, and
// takeCode reads it back, so text cut inside a pair survives the round trip.
static void appendUtf8(std::string& out, uint32_t code)
{
    if (code < 0x80) {
        out += char(code);
    } else if (code < 0x800) {
        out += char(0xC0 | code >> 6);
        out += char(0x80 | (code & 63));
    } else if (code < 0x10000) {
        out += char(0xE0 | code >> 12);
        out += char(0x80 | (code >> 6 & 63));
        out += char(0x80 | (code & 63));
    } else {
        out += char(0xF0 | code >> 18);
        out += char(0x80 | (code >> 12 & 63));
        out += char(0x80 | (code >> 6 & 63));
        out += char(0x80 | (code & 63));
    }
}

// Reads one character. A byte that isn't valid UTF-8 becomes the character with the same number.
static uint32_t takeCode(const char*& at, const char* end)
{
    auto byte = [&](int i) { return uint32_t(uint8_t(at[i])); };
    uint32_t lead = byte(0);
    // Bytes from 0x80 to 0xC1 can't begin a character: they are continuation bytes, or would begin
    // a needlessly long form of an ASCII character. They count as invalid, as does a sequence cut
    // off by the end. Only one byte is consumed then, so reading resumes at the next one.
    int more = lead >= 0xF0 && lead < 0xF8 ? 3 : lead >= 0xE0 ? 2 : lead >= 0xC2 ? 1 : 0;
    if (lead < 0x80 || lead >= 0xF8 || end - at <= more || more == 0) {
        ++at;
        return lead;
    }
    uint32_t code = lead & (0x3Fu >> more);
    for (int i = 1; i <= more; ++i) {
        if ((byte(i) & 0xC0) != 0x80) {
            ++at;
            return lead;
        }
        code = code << 6 | (byte(i) & 63);
    }
    at += more + 1;
    return code;
}

// The caller must fill in the bytes and then set `ascii`.
Text::Body* Text::make(size_t size)
{
    // The size is stored in 32 bits, and this limit leaves room for the header and the final zero
    // as well.
    if (size >= UINT32_MAX - sizeof(Body))
        throw Error("a text of " + Text::of(double(size)) + " bytes is too long");
    auto* body = static_cast<Body*>(::operator new(sizeof(Body) + size + 1));
    *body = {1, uint32_t(size), 0, false};
    body->chars()[size] = 0;
    return body;
}

Text::Text(const char* chars) : Text(chars ? Text(std::string_view(chars)) : Text()) {}

Text::Text(std::string_view chars) : _body(make(chars.size()))
{
    // An empty view may have a null pointer, which memcpy doesn't allow.
    if (!chars.empty())
        std::memcpy(_body->chars(), chars.data(), chars.size());
    _body->ascii = isAscii(chars);
}

Text Text::join(std::string_view a, std::string_view b)
{
    Text text;
    text._body = make(a.size() + b.size());
    std::copy(a.begin(), a.end(), text._body->chars());
    std::copy(b.begin(), b.end(), text._body->chars() + a.size());
    text._body->ascii = isAscii(text.view());
    return text;
}

void Text::raiseNull() { throw NullError("a text"); }

Text operator+(const Text& a, const Value& b) { return a + b.toText(); }

Text Text::of(int32_t value)
{
    char buffer[16];
    return std::string_view(buffer, size_t(std::to_chars(buffer, buffer + 16, value).ptr - buffer));
}

Text Text::of(double value) { return numberToText(value); }

Text Text::ofUtf16(std::u16string_view units)
{
    std::string out;
    out.reserve(units.size());
    for (size_t i = 0; i < units.size(); ++i) {
        uint32_t code = units[i];
        bool pair =
            code >= 0xD800 && code < 0xDC00 && i + 1 < units.size() && units[i + 1] >= 0xDC00 && units[i + 1] < 0xE000;
        // D83D DE00 becomes 0x10000 + (0x3D << 10) + 0x200 = 0x1F600. The increment skips the
        // second half, and utf16() splits such a code again.
        if (pair)
            code = 0x10000 + ((code - 0xD800) << 10) + (units[++i] - 0xDC00);
        appendUtf8(out, code);
    }
    return out;
}

std::u16string Text::utf16() const
{
    std::u16string units;
    units.reserve(view().size());
    const char* at = view().data();
    for (const char* end = at + view().size(); at < end;) {
        uint32_t code = takeCode(at, end);
        if (code < 0x10000) {
            units += char16_t(code);
        } else {
            units += char16_t(0xD800 + ((code - 0x10000) >> 10));
            units += char16_t(0xDC00 + ((code - 0x10000) & 0x3FF));
        }
    }
    return units;
}

// A character beyond 0xFFFF counts as 2. Unless the text is ASCII, each call converts all of it.
int Text::length() const
{
    auto bytes = view();
    return int(_body->ascii ? bytes.size() : utf16().size());
}

int Text::unitAt(int position) const
{
    if (position < 0 || position >= length())
        return -1;
    return _body->ascii ? view()[size_t(position)] : utf16()[size_t(position)];
}

Text Text::charAt(int position) const
{
    int unit = unitAt(position);
    return unit < 0 ? Text("") : ofUnit(char16_t(unit));
}

Text Text::substring(int from, int to) const
{
    int size = length();
    from = std::clamp(from, 0, size);
    to = std::clamp(to, 0, size);
    // Limits in the wrong order are swapped, so substring(5, 2) equals substring(2, 5).
    if (from > to)
        std::swap(from, to);
    if (from == 0 && to == size)
        return *this;
    if (_body->ascii)
        return view().substr(size_t(from), size_t(to - from));
    // The temporary string lives until the end of this statement, long enough for ofUtf16 to read
    // the view of it.
    return ofUtf16(std::u16string_view(utf16()).substr(size_t(from), size_t(to - from)));
}

// A negative start counts from the end: substr(-3, 2) of "abcdef" is "de". The count is limited
// before it is added, so a huge one can't overflow.
Text Text::substr(int from, int count) const
{
    int size = length();
    from = std::clamp(from < 0 ? size + from : from, 0, size);
    return substring(from, from + std::clamp(count, 0, size - from));
}

int Text::indexOf(const Text& part, int from) const
{
    // The flag of `part` doesn't matter, since an ASCII text can't contain its other bytes. The
    // casts turn npos into -1.
    if (_body && _body->ascii)
        return int(ptrdiff_t(view().find(part.view(), size_t(std::max(from, 0)))));
    return int(ptrdiff_t(utf16().find(part.utf16(), size_t(std::max(from, 0)))));
}

// `from` is the last position at which a match may begin. A negative one counts as 0, so a match
// at the very beginning is still found.
int Text::lastIndexOf(const Text& part, int from) const
{
    if (_body && _body->ascii)
        return int(ptrdiff_t(view().rfind(part.view(), size_t(std::max(from, 0)))));
    return int(ptrdiff_t(utf16().rfind(part.utf16(), size_t(std::max(from, 0)))));
}

bool Text::endsWith(std::string_view end) const { return view().ends_with(end); }

// Replaces the first match only. An empty part matches at 0, which puts `by` in front.
Text Text::replace(const Text& part, const Text& by) const
{
    size_t at = view().find(part.view());
    if (at == std::string_view::npos)
        return *this;
    return std::string(view()).replace(at, part.view().size(), by.shown());
}

Text Text::replaceAll(const Text& part, const Text& by) const
{
    std::string_view rest = view(), old = part.view();
    // An empty part would match forever without shortening the rest.
    if (old.empty() || rest.find(old) == std::string_view::npos)
        return *this;
    std::string out;
    // The search goes on behind each match and never looks into the replacement: "aaa" with "aa"
    // replaced by "b" gives "ba".
    for (size_t at; (at = rest.find(old)) != std::string_view::npos; rest.remove_prefix(at + old.size()))
        out.append(rest.substr(0, at)).append(by.shown());
    return out.append(rest);
}

std::vector<Text> Text::split(const Text& separator) const
{
    std::vector<Text> parts;
    std::string_view rest = view(), mark = separator.view();
    // Without a separator, each UTF-16 unit becomes a part, and an empty text gives no parts.
    if (mark.empty()) {
        for (int i = 0; i < length(); ++i)
            parts.push_back(charAt(i));
        return parts;
    }
    for (size_t at; (at = rest.find(mark)) != std::string_view::npos; rest.remove_prefix(at + mark.size()))
        parts.emplace_back(rest.substr(0, at));
    // The rest is added even if it is empty, so there is one part more than separators: "a,,b"
    // gives "a", "" and "b", and an empty text gives one empty part.
    parts.emplace_back(rest);
    return parts;
}

Text Text::trim() const
{
    constexpr std::string_view blanks = " \t\n\v\f\r";
    auto chars = view();
    size_t from = chars.find_first_not_of(blanks);
    // Without this, a text of blanks only would pass npos to substr, which throws.
    if (from == std::string_view::npos)
        return "";
    size_t to = chars.find_last_not_of(blanks) + 1;
    return to - from == chars.size() ? *this : Text(chars.substr(from, to - from));
}

// Maps one character to exactly one other, which may need a different number of bytes, so the
// result is built anew. A byte that isn't valid UTF-8 comes out as a proper character.
template <class Map> static Text mapped(const Text& text, Map map)
{
    // Don't use the locale of the process, which may only know ASCII.
    static locale_t unicode = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    std::string out;
    const char* at = text.view().data();
    for (const char* end = at + text.view().size(); at < end;)
        appendUtf8(out, uint32_t(map(wint_t(takeCode(at, end)), unicode)));
    return out;
}

Text Text::toUpper() const { return mapped(*this, towupper_l); }
Text Text::toLower() const { return mapped(*this, towlower_l); }
