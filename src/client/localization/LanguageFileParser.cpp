/*
 * Goes through the text once and remembers the latest section header, whose language applies to
 * the entries below it.
 */
#include "localization/LanguageFileParser.h"

static Text withoutQuotes(const Text& value)
{
    bool isQuoted = value.length() >= 2 && value.startsWith("\"") && value.endsWith("\"");
    return isQuoted ? value.substring(1, value.length() - 1) : value;
}

Ref<LocalizedStrings> LanguageFileParser::parse()
{
    auto strings = make<LocalizedStrings>();
    Text language;
    for (const Text& raw : _text.split("\n")) {
        Text line = raw.trim();
        if (line.startsWith("#"))
            continue;
        if (line.startsWith("[")) {
            if (int end = line.indexOf("]"); end > 0)
                language = line.substring(1, end).trim();
            continue;
        }
        // Splits at the first equals sign, so `a = "b=c"` gives the key `a` and the text `b=c`.
        // Entries above the first header have no language and are dropped.
        int sign = line.indexOf("=");
        if (sign >= 0 && !language.isNull())
            strings->addEntry(language, line.substring(0, sign).trim(), withoutQuotes(line.substring(sign + 1).trim()));
    }
    return strings;
}
