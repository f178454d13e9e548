#pragma once

#include "runtime/Runtime.h"

// Opens the settings from the top bar. There are none yet.
class SettingsButtonMobile : public Object {
    CLASS()
};

class SettingsButtonHelper : public Object {
    CLASS()
public:
    static inline Ref<SettingsButtonMobile> instance;
};
