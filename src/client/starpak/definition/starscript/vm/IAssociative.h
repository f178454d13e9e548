#pragma once

#include "runtime/Runtime.h"

class FunctionInvocationContext;

// A value whose members scripts can access by name.
class IAssociative : public Interface {
    INTERFACE()
    // Returns Value::unknownMember() if there is no such member. The context is null if the application calls this
    // function, not a script.
    UNLISTED virtual Value getAssociationValue(Ref<FunctionInvocationContext> context, Text name) = 0;
    // Returns whether there is such a member.
    UNLISTED virtual bool setAssociationValue(Ref<FunctionInvocationContext> context, Text name, Value value) = 0;
};
