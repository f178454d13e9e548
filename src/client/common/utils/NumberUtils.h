#pragma once

#include "runtime/Runtime.h"

// Reads and rounds numbers.
class NumberUtils : public Object {
    CLASS()
public:
    // Returns true if the whole text is a number. A blank text counts as 0.
    static bool isNumber(Text str) { return !std::isnan(wholeNumber(str.orEmpty())); }
    // Returns the number at the beginning of the text, without its fraction.
    static int parseInt(Text text, int defaultValue) { return toInt32(parseNumber(text, defaultValue)); }
    static double parseNumber(Text text, double defaultValue);
    // Returns all digits of the text as one number: 1234 for "1,234". It is negative if the text begins with "-".
    static int guessInt(Text text);

    // Rounds up to a multiple of 10 for a `digitCount` of 1, of 100 for 2, and so on.
    static double ceilNumber(double num, double digitCount);
    // Rounds `num` up to a number that ends in zeros, such as 1300 for 1234. The number of zeros is one less than the
    // number of digits in `num * factor`, but at least `minDigits`.
    static double ceilNumberByMaxFactor(double num, double factor, double minDigits);

    static double logx(double val, double base = 10) { return std::log(val) / std::log(base); }
    static int sortingComparator(double a, double b) { return (a > b) - (a < b); }
    // Limits the number to this range. Returns the maximum if it is below the minimum.
    static double ensureInRange(double number, double minInclusive, double maxInclusive);
    static int randomSign();
    static double differentNumber(double number) { return number + 1; }
    static int computePercentage(int a, int b) { return b == 0 ? 0 : toInt32(double(a) / b * 100); }
};
