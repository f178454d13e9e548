#include "common/utils/VelocityStringUtils.h"

#include "common/utils/NumberFormatUtils.h"

// What is put in is not looked at again, so that a value may hold its own name.
static Text replacePlaceholder(const Text& text, const Text& name, const Text& value)
{
    // By units: lower case can differ in length as bytes.
    Text lower = text.toLower(), placeholder = ("{" + name + "}").toLower();
    Text result = "";
    int from = 0;
    for (int at; (at = lower.indexOf(placeholder, from)) >= 0; from = at + placeholder.length())
        result += text.substring(from, at) + value;
    return from == 0 ? text : result + text.substring(from);
}

Text VelocityStringUtils::replace(Text text, Ref<MapBase> dictionary, int iterations)
{
    if (!dictionary)
        return text;
    for (int i = 0; i < iterations; ++i) {
        for (Value key : dictionary->keyValues()) {
            if (!text.contains("{"))
                return text;
            Text name = key.toText();
            Value value = dictionary->valueOf(key);
            if (!value.isNumber()) {
                text = replacePlaceholder(text, name, value.isNull() ? "" : value.toText());
                continue;
            }
            text = replacePlaceholder(text, name, NumberFormatUtils::formatNumber(value.toNumber()));
            text = replacePlaceholder(text, name + ":kmb", NumberFormatUtils::shortenAndFormatNumber(value.toNumber()));
        }
    }
    return text;
}

void VelocityStringUtils::addLinesToDictionary(Ref<MapBase> dictionary, Text velocityStringName, Text text)
{
    constexpr int blankLines = 11;
    auto lines = text.split("\n");
    dictionary->setValueOf(velocityStringName, lines[0]);
    lines.insert(lines.end(), blankLines, " ");
    for (int i = 0; auto& line : lines)
        dictionary->setValueOf(velocityStringName + i++, line);
}

Text VelocityStringUtils::replaceCurlyBrackets(Text templateWithCurlyBrackets, Rest values)
{
    for (Value value : Ref<Array>(values))
        templateWithCurlyBrackets = templateWithCurlyBrackets.replace("{}", value.toText());
    return templateWithCurlyBrackets;
}
