#pragma once

#include "runtime/Bytes.h"

// RFC 4648, section 4.
class Base64 : public Object {
    CLASS()
public:
    static Text encode(Ref<Bytes> buffer);
    // As far as the text is Base64; what follows is left out.
    static Text decode(Text text);

    // The characters by value, and the values by byte: -1 for one that stands for none.
    static Ref<List<int>> InitEncoreChar();
    static Ref<List<int>> InitDecodeChar();
};
