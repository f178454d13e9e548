#pragma once

#include "runtime/Bytes.h"

// Standard Base64, as defined in section 4 of RFC 4648.
class Base64 : public Object {
    CLASS()
public:
    static Text encode(Ref<Bytes> buffer);
    // Decodes the text up to the first character that isn't Base64. The rest is ignored.
    static Text decode(Text text);

    // Returns the table for encoding: the Base64 character for each value. InitDecodeChar() returns the one for
    // decoding: the value for each byte, or -1 if the byte isn't Base64.
    static Ref<List<int>> InitEncoreChar();
    static Ref<List<int>> InitDecodeChar();
};
