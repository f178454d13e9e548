#pragma once

#include "runtime/Runtime.h"

// A little game that the server grants, with what the player wins in it.
class MiniGameData : public Object {
    CLASS()
public:
    // The packages that it needs.
    Ref<List<Text>> pakUrls = make<List<Text>>();
};
