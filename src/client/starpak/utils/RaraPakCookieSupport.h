#pragma once

#include "runtime/Runtime.h"

// Reads values that are saved on the device, for paths in the artwork such as "Cookie(lastRoom)".
class RaraPakCookieSupport : public Object {
    CLASS()
public:
    PROPERTY static Ref<RaraPakCookieSupport> instance();
    // Returns the value that is saved with this key, or null if there is none.
    Value getValue(Text key);
};
