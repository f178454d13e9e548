#pragma once

#include "runtime/Runtime.h"

// Identifiers of 36 characters: capital hexadecimal digits in groups of 8, 4, 4, 4 and 12.
class UIDUtil : public Object {
    CLASS()
public:
    // By chance and the time, so that no other device makes it too.
    static Text createUID();
    static bool isUID(Text text);
    // Of the first 16 bytes; null when there are fewer.
    static Text fromByteArray(Ref<Bytes> bytes);
    // Null when the text is no identifier.
    static Ref<Bytes> toByteArray(Text text);
};
