#include "common/utils/VelocityStringUtils.h"

#include "common/utils/NumberFormatUtils.h"

// The number of characters that may be inserted into one text. Without a limit, values that contain each other's
// placeholders could double the text again and again.
constexpr int kMostInserted = 100000;

// Replaces all placeholders with this name. Inserted values aren't searched, so a value may contain its own name. Stops
// when `room` is used up.
static Text replacePlaceholder(const Text& text, const Text& name, const Text& value, int& room)
{
    // Compare by UTF-16 units, since a letter can have more bytes in lower case.
    Text lower = text.toLower(), placeholder = ("{" + name + "}").toLower();
    std::string result;
    int from = 0;
    for (int at; (at = lower.indexOf(placeholder, from)) >= 0 && room >= value.length();
        from = at + placeholder.length()) {
        result += text.substring(from, at).view();
        result += value.view();
        room -= value.length();
    }
    return from == 0 ? text : Text(result + text.substring(from).str());
}

Text VelocityStringUtils::replace(Text text, Ref<MapBase> dictionary, int iterations)
{
    if (!dictionary)
        return text;
    int room = kMostInserted;
    for (int i = 0; i < iterations; ++i) {
        for (Value key : dictionary->keyValues()) {
            if (!text.contains("{"))
                return text;
            Text name = key.toText();
            Value value = dictionary->valueOf(key);
            if (!value.isNumber()) {
                text = replacePlaceholder(text, name, value.isNull() ? "" : value.toText(), room);
                continue;
            }
            text = replacePlaceholder(text, name, NumberFormatUtils::formatNumber(value.toNumber()), room);
            text = replacePlaceholder(
                text, name + ":kmb", NumberFormatUtils::shortenAndFormatNumber(value.toNumber()), room);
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
