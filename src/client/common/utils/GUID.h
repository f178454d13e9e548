#pragma once

#include "runtime/Runtime.h"

class GUID : public Object {
    CLASS()
public:
    // How many were made.
    static inline double counter = 0;

    // One that nobody else makes: 32 hexadecimal digits in groups of 8, 4, 4, 4 and 12.
    static Text create();
};
