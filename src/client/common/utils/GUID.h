#pragma once

#include "runtime/Runtime.h"

// Creates unique ids.
class GUID : public Object {
    CLASS()
public:
    // How many ids have been created.
    static inline double counter = 0;

    // Returns an id that no other device creates: 32 hexadecimal digits in groups of 8, 4, 4, 4 and 12.
    static Text create();
};
