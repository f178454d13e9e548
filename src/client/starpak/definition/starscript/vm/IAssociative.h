#pragma once

#include "runtime/Runtime.h"

class FunctionInvocationContext;

// A value whose members scripts can access by name.
class IAssociative : public Interface {
    INTERFACE()
    // Returns the value of the member with this name, or Value::unknownMember() if there is none. The context is null
    // if the application calls this function, not a script.
    UNLISTED virtual Value getAssociationValue(Ref<FunctionInvocationContext> context, Text name) = 0;
    // Sets the member with this name. Returns whether there is such a member.
    UNLISTED virtual bool setAssociationValue(Ref<FunctionInvocationContext> context, Text name, Value value) = 0;
};
