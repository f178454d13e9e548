#pragma once

#include "starpak/definition/IRaraPakMediaDefinition.h"

// An item of a package, such as a clip or a sound, that can have a linkage name, such as "com.orvanta.fish.SpinButton".
// If it has one, code and other packages can use it by this name.
class LinkageItem : public virtual IRaraPakMediaDefinition {
    INTERFACE()
    virtual Text linkageName() const = 0;
};
