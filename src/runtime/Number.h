#pragma once

#include <cmath>
#include <cstdint>
#include <limits>
#include <string>
#include <string_view>

// Functions that convert numbers. Use them instead of casts, whose result is undefined if a number is too large.

inline constexpr double NaN = std::numeric_limits<double>::quiet_NaN();

// Rounds towards zero, and wraps the result to 32 bits. NaN and infinite numbers become 0.
int32_t toInt32Slow(double value);
inline int32_t toInt32(double value)
{
    if (value > -2147483649.0 && value < 2147483648.0) [[likely]]
        return int32_t(value);
    return toInt32Slow(value);
}
inline uint32_t toUint32(double value) { return uint32_t(toInt32(value)); }

// Writes a whole number without a fraction or exponent, and any other number as the shortest text from which the same
// number can be read.
std::string numberToText(double value);

// Reads the whole text as a number, which is hexadecimal after 0x. Returns 0 for a blank text, and NaN if there is
// anything else in the text.
double wholeNumber(std::string_view text);
// Reads the number at the beginning of the text, with its sign, decimal point and exponent. Returns NaN if there is
// none.
double leadingNumber(std::string_view text);
// Reads the whole number at the beginning of the text, which is hexadecimal after 0x. Returns NaN if there is none.
double leadingInteger(std::string_view text);
