#pragma once

#include "runtime/Runtime.h"

// Returns the class with this name, which is given without a package. Throws an error if there is none.
inline const Class& requiredClass(const Text& simpleName)
{
    if (auto* found = Class::findSimplyNamed(simpleName.view()))
        return *found;
    throw Error("The program has no class " + simpleName);
}
