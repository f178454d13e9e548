#pragma once

#include "starpak/definition/IRaraPakSerializationObject.h"

// A field, a function or a static initialiser of a script class.
class IClassMember : public virtual IRaraPakSerializationObject {
    INTERFACE()
};
