#pragma once

#include "runtime/Runtime.h"

// Fills values into texts: "{coins}" is replaced with a number in full, "{coins:kmb}" with its short form. The letter
// case of the names doesn't matter.
class VelocityStringUtils : public Object {
    CLASS()
public:
    // Replaces the names in the text with the values in the map. By default, this is done twice, because the values can
    // contain such names too. Returns the text unchanged if the map is null.
    static Text replace(Text text, Ref<MapBase> dictionary, int iterations = 2);
    // Adds the lines of the text to the map, so that placeholders can refer to them. For the name "message", they are
    // "message0", "message1" and so on, followed by eleven blank lines. "message" is the first line.
    static void addLinesToDictionary(Ref<MapBase> dictionary, Text velocityStringName, Text text);
    // Replaces each "{}" with the next value.
    static Text replaceCurlyBrackets(Text templateWithCurlyBrackets, Rest values = {});
};
