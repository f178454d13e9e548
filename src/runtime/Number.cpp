/*
 * Converts between doubles and text, and wraps doubles to 32 bits. Each of the three readers drops
 * leading blanks, takes a sign, and lets a helper cut the number off the front of the same
 * string_view. Whatever the helper leaves there isn't part of the number: wholeNumber refuses such
 * a rest, the other two ignore it. The helpers return NaN if they find no number.
 */
#include "runtime/Number.h"

#include <charconv>

static bool isBlank(char c) { return c == ' ' || (c >= '\t' && c <= '\r'); }

static std::string_view withoutLeadingBlanks(std::string_view text)
{
    while (!text.empty() && isBlank(text.front()))
        text.remove_prefix(1);
    return text;
}

static bool takeSign(std::string_view& text)
{
    bool negative = !text.empty() && text.front() == '-';
    if (negative || (!text.empty() && text.front() == '+'))
        text.remove_prefix(1);
    return negative;
}

static bool takeHexMark(std::string_view& text)
{
    if (text.size() < 2 || text[0] != '0' || (text[1] | 0x20) != 'x')
        return false;
    text.remove_prefix(2);
    return true;
}

// A character that is no digit gets 99, which is above both bases in use and so ends the loop in
// takeDigits.
static int digitOf(char c)
{
    if (c >= '0' && c <= '9')
        return c - '0';
    char lower = char(c | 0x20);
    return lower >= 'a' && lower <= 'f' ? lower - 'a' + 10 : 99;
}

// Removes the digits at the start of the text and returns their value. Returns NaN if there are none.
static double takeDigits(std::string_view& text, int base)
{
    // NaN marks that no digit was seen yet. For "ff" in base 16, the value goes from NaN to 15,
    // then to 15 * 16 + 15 = 255.
    double value = NaN;
    for (; !text.empty() && digitOf(text.front()) < base; text.remove_prefix(1))
        value = (std::isnan(value) ? 0 : value) * base + digitOf(text.front());
    return value;
}

static double takeReal(std::string_view& text)
{
    constexpr std::string_view infinity = "Infinity";
    if (text.starts_with(infinity)) {
        text.remove_prefix(infinity.size());
        return std::numeric_limits<double>::infinity();
    }
    // Check the first character, since from_chars would also accept "inf" and "nan".
    if (text.empty() || !((text.front() >= '0' && text.front() <= '9') || text.front() == '.'))
        return NaN;
    double value = NaN;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error == std::errc::invalid_argument)
        return NaN;
    // from_chars leaves the value alone if it is out of range, so strtod decides: "1e999" becomes
    // infinity and "1e-999" becomes 0.
    if (error == std::errc::result_out_of_range)
        value = std::strtod(std::string(text.data(), end).c_str(), nullptr);
    text.remove_prefix(size_t(end - text.data()));
    return value;
}

int32_t toInt32Slow(double value)
{
    if (!std::isfinite(value))
        return 0;
    // fmod keeps the remainder within 2^32 of zero, so it fits into int64_t. The unsigned cast
    // then wraps it: 3000000000 becomes -1294967296.
    double wrapped = std::fmod(std::trunc(value), 4294967296.0);
    return int32_t(uint32_t(int64_t(wrapped)));
}

std::string numberToText(double value)
{
    if (std::isnan(value))
        return "NaN";
    if (std::isinf(value))
        return value > 0 ? "Infinity" : "-Infinity";
    if (value == 0)
        return "0";
    char buffer[400];
    double size = std::fabs(value);
    // In fixed notation, a number beyond 2^53 would show meaningless digits.
    auto format = size >= 0x1p53 || size < 1e-6 ? std::chars_format::scientific : std::chars_format::fixed;
    auto end = std::to_chars(buffer, buffer + sizeof buffer, value, format).ptr;
    std::string text(buffer, end);
    // Pad the shortest digits with zeros. 2^60 is first written as 1.152921504606847e+18, whose
    // exponent asks for 19 digits, so three zeros follow the 16 known ones. A minus sign takes one
    // more place.
    if (size >= 0x1p53 && size < 1e21) {
        size_t exponent = text.find('e');
        size_t digits = size_t(std::stoi(text.substr(exponent + 1))) + 1;
        text.resize(exponent);
        std::erase(text, '.');
        text.resize(digits + (value < 0), '0');
        return text;
    }
    // Write 1e+21 and 1e-7: remove the leading zero from the exponent.
    size_t e = text.find('e');
    if (e != std::string::npos && e + 2 < text.size() - 1 && text[e + 2] == '0')
        text.erase(e + 2, 1);
    return text;
}

double wholeNumber(std::string_view text)
{
    text = withoutLeadingBlanks(text);
    while (!text.empty() && isBlank(text.back()))
        text.remove_suffix(1);
    if (text.empty())
        return 0;
    bool negative = takeSign(text);
    // Look for 0x first, since takeReal would stop after the 0 and leave the x as a rest.
    double value = takeHexMark(text) ? takeDigits(text, 16) : takeReal(text);
    if (!text.empty())
        return NaN;
    return negative ? -value : value;
}

// Knows no hexadecimal: "0x10" gives 0, and "12.5px" gives 12.5.
double leadingNumber(std::string_view text)
{
    text = withoutLeadingBlanks(text);
    bool negative = takeSign(text);
    double value = takeReal(text);
    return negative ? -value : value;
}

double leadingInteger(std::string_view text)
{
    text = withoutLeadingBlanks(text);
    bool negative = takeSign(text);
    double value = takeDigits(text, takeHexMark(text) ? 16 : 10);
    return negative ? -value : value;
}
