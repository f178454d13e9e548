#pragma once

#include "starpak/definition/IRaraPakMediaDefinition.h"

// A definition that a package exports if it has a linkage name, such as "com.orvanta.fish.SpinButton".
class LinkageItem : public virtual IRaraPakMediaDefinition {
    INTERFACE()
    virtual Text linkageName() const = 0;
};
