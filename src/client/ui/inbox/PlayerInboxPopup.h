#pragma once

#include "runtime/Runtime.h"

// The player's messages and gifts. There is none yet.
class PlayerInboxPopup : public Object {
    CLASS()
public:
    // The paths of its packages.
    static Ref<List<Text>> getPakUrls() { return make<List<Text>>(); }
};
