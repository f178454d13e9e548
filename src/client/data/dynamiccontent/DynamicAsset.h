#pragma once

#include "runtime/Runtime.h"

// Content that the server schedules, with a package of its own.
class DynamicAsset : public Object {
    CLASS()
public:
    // Whether such content has told of that package in compressed textures.
    static bool isKnownDynamicContentCtexUrl(Text) { return false; }
};
