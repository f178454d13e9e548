#pragma once

#include "runtime/Class.h"

struct lconv;

// The signs with which the user of the device writes numbers, such as the decimal point.
struct NumberSigns {
    Text grouping = ",";
    Text decimalMark = ".";
    Text minus = "-";
    // How many digits are grouped together, counted from the right: 3 for thousands. The last value also applies to all
    // further groups.
    std::vector<int> groups = {3};

    static const NumberSigns& ofDevice();
    // Returns the signs of a locale of the C library.
    static NumberSigns of(const lconv& conventions);
};

// Compares two texts by the alphabetical order that the user of the device expects. Returns -1, 0 or 1.
int compareByLocale(const Text& a, const Text& b);

// Formats numbers as the user of the device writes them.
class NumberFormatter : public Object {
    CLASS()
public:
    UNLISTED explicit NumberFormatter(int decimals = 2) : decimals(decimals) {}

    // The number is rounded to this many decimals. Halves are rounded away from 0.
    int decimals;
    // If true, 1.5 is written as 1.50 when there are two decimals.
    bool trailingZeros = false;
    // If false, 0.5 is written as .5.
    bool leadingZero = true;
    NumberSigns signs = NumberSigns::ofDevice();

    Text format(double number) const;
};
