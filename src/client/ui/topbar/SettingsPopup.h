#pragma once

#include "runtime/Runtime.h"

// Where the player sets sound, language and account. There is none yet.
class SettingsPopup : public Object {
    CLASS()
public:
    // The path of its package; null without one.
    static Text getPakUrl() { return nullptr; }
};
