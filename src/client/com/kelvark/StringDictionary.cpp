/*
 * Prefers a stored value to a member of the same name, and returns an empty Value for unknown
 * names.
 */
#include "com/kelvark/StringDictionary.h"

Value StringDictionary::getReflectedProperty(Text name)
{
    if (auto* value = values->find(name))
        return *value;
    return Object::hasReflectedProperty(name) ? Object::getReflectedProperty(name) : Value();
}
