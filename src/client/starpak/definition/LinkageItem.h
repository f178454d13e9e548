#pragma once

#include "starpak/definition/IRaraPakMediaDefinition.h"

// What a package exports, if it has a linkage name: "com.orvanta.fish.SpinButton".
class LinkageItem : public virtual IRaraPakMediaDefinition {
    INTERFACE()
    virtual Text linkageName() const = 0;
};
