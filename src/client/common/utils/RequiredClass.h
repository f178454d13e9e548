#pragma once

#include "runtime/Runtime.h"

// The class that a table of the program names, without its package. It is an error when there is none.
inline const Class& requiredClass(const Text& simpleName)
{
    if (auto* found = Class::findSimplyNamed(simpleName.view()))
        return *found;
    throw Error("The program has no class " + simpleName);
}
