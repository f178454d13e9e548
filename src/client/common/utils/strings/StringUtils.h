#pragma once

#include "common/utils/Pair.h"

class StringUtils : public Object {
    CLASS()
public:
    // "Tab = Shop" as "Tab" and "Shop"; two empty texts without the delimiter.
    static Ref<Pair> parseKeyValue(Text text, Text delim = "=");
    // Whether the regular expression fits anywhere in the text.
    static bool isMatch(Text text, Text regex);
};
