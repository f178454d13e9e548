#pragma once

#include "runtime/Runtime.h"

class NumberUtils : public Object {
    CLASS()
public:
    // Whether the whole text reads as a number, as a blank one does (0).
    static bool isNumber(Text str) { return !std::isnan(wholeNumber(str.orEmpty())); }
    // The number that the text begins with, without its fraction.
    static int parseInt(Text text, int defaultValue) { return toInt32(parseNumber(text, defaultValue)); }
    static double parseNumber(Text text, double defaultValue);
    // All the digits in the text, "1,234" as 1234; negative when it begins with "-".
    static int guessInt(Text text);

    // Up to the next multiple of 10, 100 ... by the count of digits.
    static double ceilNumber(double num, double digitCount);
    // The same, with as many digits as the number times the factor has, but at least so many.
    static double ceilNumberByMaxFactor(double num, double factor, double minDigits);

    static double logx(double val, double base = 10) { return std::log(val) / std::log(base); }
    static int sortingComparator(double a, double b) { return (a > b) - (a < b); }
    // The maximum wins when it is below the minimum.
    static double ensureInRange(double number, double minInclusive, double maxInclusive);
    static int randomSign();
    static double differentNumber(double number) { return number + 1; }
    static int computePercentage(int a, int b) { return b == 0 ? 0 : toInt32(double(a) / b * 100); }
};
