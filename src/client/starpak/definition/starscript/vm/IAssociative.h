#pragma once

#include "runtime/Runtime.h"

class FunctionInvocationContext;

// A value whose members scripts reach by name.
class IAssociative : public Interface {
    INTERFACE()
    // Value::unknownMember() when it has none of that name. Without a context the program asks, not a script.
    UNLISTED virtual Value getAssociationValue(Ref<FunctionInvocationContext> context, Text name) = 0;
    // Answers whether it has the member.
    UNLISTED virtual bool setAssociationValue(Ref<FunctionInvocationContext> context, Text name, Value value) = 0;
};
