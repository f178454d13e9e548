#pragma once

#include "runtime/Runtime.h"

// Identifiers of 36 characters: capital hexadecimal digits in groups of 8, 4, 4, 4 and 12.
class UIDUtil : public Object {
    CLASS()
public:
    // Returns a new identifier, made of random digits and the time, so that no other device creates the same one.
    static Text createUID();
    static bool isUID(Text text);
    // Returns the first 16 bytes as an identifier, or null if there are fewer.
    static Text fromByteArray(Ref<Bytes> bytes);
    // Returns the 16 bytes of the identifier, or null if the text isn't one.
    static Ref<Bytes> toByteArray(Text text);
};
