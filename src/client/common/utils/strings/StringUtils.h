#pragma once

#include "common/utils/Pair.h"

// Splits and searches texts.
class StringUtils : public Object {
    CLASS()
public:
    // Splits "Tab = Shop" into "Tab" and "Shop". Returns two empty texts if the delimiter is missing.
    static Ref<Pair> parseKeyValue(Text text, Text delim = "=");
    // Returns true if any part of the text matches the regular expression.
    static bool isMatch(Text text, Text regex);
};
