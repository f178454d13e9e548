#pragma once

#include "runtime/Class.h"

// How the device's user writes numbers.
struct NumberSigns {
    Text grouping = ",";
    Text decimalMark = ".";
    Text minus = "-";
    // Digits in each group from the right; the last one repeats.
    std::vector<int> groups = {3};

    static const NumberSigns& ofDevice();
};

// -1, 0 or 1: the order in which the device's user looks texts up.
int compareByLocale(const Text& a, const Text& b);

class NumberFormatter : public Object {
    CLASS()
public:
    UNLISTED explicit NumberFormatter(int decimals = 2) : decimals(decimals) {}

    // Rounded to so many; halves go away from 0.
    int decimals;
    // 1.50 instead of 1.5.
    bool trailingZeros = false;
    // 0.5 instead of .5.
    bool leadingZero = true;
    NumberSigns signs = NumberSigns::ofDevice();

    Text format(double number) const;
};
