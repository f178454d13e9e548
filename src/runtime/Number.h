#pragma once

#include <cmath>
#include <cstdint>
#include <limits>
#include <string>
#include <string_view>

// The one place where numbers change their kind.

inline constexpr double NaN = std::numeric_limits<double>::quiet_NaN();

// Cut toward zero and wrapped to 32 bits; NaN and infinities give 0.
int32_t toInt32Slow(double value);
inline int32_t toInt32(double value)
{
    if (value > -2147483649.0 && value < 2147483648.0) [[likely]]
        return int32_t(value);
    return toInt32Slow(value);
}
inline uint32_t toUint32(double value) { return uint32_t(toInt32(value)); }

// Whole numbers without a fraction or exponent, else the shortest text that reads back as the same number.
std::string numberToText(double value);

// The whole text as a number: blank is 0, hexadecimal after 0x, NaN when anything else is in it.
double wholeNumber(std::string_view text);
// The number that a text begins with (sign, digits, point, exponent); NaN when there is none.
double leadingNumber(std::string_view text);
// The whole number that a text begins with, hexadecimal after 0x; NaN when there is none.
double leadingInteger(std::string_view text);
