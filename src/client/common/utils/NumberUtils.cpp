/*
 * Reads numbers from text, with a fallback if there is none, and rounds or limits them. Nothing is
 * stored between calls.
 */
#include "common/utils/NumberUtils.h"

#include "platform/clock/Clock.h"

double NumberUtils::parseNumber(Text text, double defaultValue)
{
    double number = leadingNumber(text.orEmpty());
    return std::isnan(number) ? defaultValue : std::trunc(number);
}

int NumberUtils::guessInt(Text text)
{
    std::string digits = text.startsWith("-") ? "-" : "";
    for (char c : text.view())
        if (c >= '0' && c <= '9')
            digits += c;
    // A text without digits gives 0.
    return parseInt(digits, 0);
}

double NumberUtils::ceilNumber(double num, double digitCount)
{
    double unit = std::pow(10, digitCount);
    return std::ceil(num / unit) * unit;
}

double NumberUtils::ceilNumberByMaxFactor(double num, double factor, double minDigits)
{
    // For 1234 and a factor of 0.1, the logarithm of 123.4 is about 2.09, so two digits become
    // zeros: 1300. For 0 it isn't finite, and 0 digits are assumed.
    double digits = std::floor(std::log10(num * factor));
    return ceilNumber(num, std::max(std::isfinite(digits) ? digits : 0, minDigits));
}

double NumberUtils::ensureInRange(double number, double minInclusive, double maxInclusive)
{
    number = number < minInclusive ? minInclusive : number;
    return number > maxInclusive ? maxInclusive : number;
}

int NumberUtils::randomSign() { return Clock::the().random() > 0.5 ? 1 : -1; }
