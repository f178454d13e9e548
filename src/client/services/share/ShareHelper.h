#pragma once

#include "runtime/Runtime.h"

// Links that are texts to share: "share:" and the text.
class ShareHelper : public Object {
    CLASS()
public:
    static bool isShareString(Text text);
    static Text processShareString(Text text);
};
