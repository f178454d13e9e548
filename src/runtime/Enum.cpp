/*
 * Finds constants by ordinal or name, calling the functions that the enumeration's class lists for
 * them.
 */
#include "runtime/Enum.h"

Enum* constantAt(const Class& enumeration, int ordinal)
{
    auto& constants = enumeration.constants();
    bool exists = ordinal >= 0 && size_t(ordinal) < constants.size();
    return exists ? static_cast<Enum*>(constants[size_t(ordinal)]()) : nullptr;
}

Enum* constantNamed(const Class& enumeration, const Text& name)
{
    for (auto constant : enumeration.constants())
        if (auto* candidate = static_cast<Enum*>(constant()); candidate->name() == name)
            return candidate;
    // Reached only when no name matched: null gives null, any other name throws.
    if (name.isNull())
        return nullptr;
    throw Error("Illegal constant argument for " + name);
}
