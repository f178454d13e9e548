#pragma once

#include "runtime/Runtime.h"

// Texts with places to fill: "{coins}" is a number in full, "{coins:kmb}" its short form. Names are found in
// any letter case.
class VelocityStringUtils : public Object {
    CLASS()
public:
    // A second pass fills what the values of the first brought in. A null map changes nothing.
    static Text replace(Text text, Ref<MapBase> dictionary, int iterations = 2);
    // The lines of the text under name0, name1 ...; the next eleven are blank, and the name itself is line 0.
    static void addLinesToDictionary(Ref<MapBase> dictionary, Text velocityStringName, Text text);
    // Each value takes the place of the first "{}" that is left.
    static Text replaceCurlyBrackets(Text templateWithCurlyBrackets, Rest values = {});
};
