#pragma once

#include "runtime/Runtime.h"

// The direction in which a list is sorted.
class SortOrder : public Enum {
    CLASS()
public:
    static Constant<SortOrder> ASCENDING, DESCENDING;

    // Returns "ascending" or "descending".
    PROPERTY Text name() const { return Enum::name().toLower(); }
    Text toString() const override { return name(); }
};
