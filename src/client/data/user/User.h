#pragma once

#include "runtime/Runtime.h"

class User : public Object {
    CLASS()
public:
    double id = NaN;
    Text firstName = "", lastName = "";
};
