#pragma once

#include "runtime/Runtime.h"

// What the device remembers, for paths in packages: "Cookie(lastRoom)".
class RaraPakCookieSupport : public Object {
    CLASS()
public:
    PROPERTY static Ref<RaraPakCookieSupport> instance();
    // Null when there is nothing under the key.
    Value getValue(Text key);
};
