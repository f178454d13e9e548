#pragma once

#include "runtime/Runtime.h"

class SortOrder : public Enum {
    CLASS()
public:
    static Constant<SortOrder> ASCENDING, DESCENDING;

    // "ascending", "descending".
    PROPERTY Text name() const { return Enum::name().toLower(); }
    Text toString() const override { return name(); }
};
