/*
 * Splits a text at its first delimiter, and passes pattern searches on to the platform.
 */
#include "common/utils/strings/StringUtils.h"

#include "platform/data/Pattern.h"

Ref<Pair> StringUtils::parseKeyValue(Text text, Text delim)
{
    int at = text.indexOf(delim);
    if (at < 0)
        return make<Pair>("", "");
    // "a=b=c" gives "a" and "b=c".
    return make<Pair>(text.substring(0, at).trim(), text.substring(at + delim.length()).trim());
}

bool StringUtils::isMatch(Text text, Text regex) { return ::isMatch(text, regex); }
